// Every check and every test, then one line that says how many held.
// Order: fast checks first, then rules and components, then journeys through the built product.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { findOrInstallChromium } from './chromium.ts'

type Count = { passed: number; failed: number }

const REPORTS = '.cache/reports'
/** A browser that never answers must end as a failure, not as a run without end. */
const LONGEST_STEP_MS = 20 * 60_000
const isQuick = process.argv.includes('--quick')

rmSync(REPORTS, { recursive: true, force: true })
mkdirSync(REPORTS, { recursive: true })

const env: NodeJS.ProcessEnv = {
  ...process.env,
  CHROMIUM_PATH: isQuick ? process.env.CHROMIUM_PATH : findOrInstallChromium(),
}

const counts = [
  check('types of the pages', 'tsc', '-p', 'tsconfig.json'),
  check('types of the service worker', 'tsc', '-p', 'src/service-worker'),
  check('types of the desktop shell', 'tsc', '-p', 'desktop'),
  check('types of services, scripts and tests', 'tsc', '-p', 'tsconfig.node.json'),
  check('lint', 'oxlint', '--type-aware', '--deny-warnings'),
  check('format', 'oxfmt', '--check', '.'),
  check('dead code', 'knip'),
  ...(isQuick ? [unitTests('--project', 'rules')] : [unitTests(), journeys()]),
]

const total = counts.reduce((sum, count) => ({
  passed: sum.passed + count.passed,
  failed: sum.failed + count.failed,
}))
console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed > 0 ? 1 : 0

function check(name: string, command: string, ...args: string[]): Count {
  const ok = run(name, command, args)
  return { passed: ok ? 1 : 0, failed: ok ? 0 : 1 }
}

function unitTests(...args: string[]): Count {
  const file = `${REPORTS}/unit.json`
  const ok = run('unit and component tests', 'vitest', [
    'run',
    ...args,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${file}`,
  ])
  return countsOf(ok, file, (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests }))
}

function journeys(): Count {
  if (
    !run('build for the journeys', 'vite', [
      'build',
      '--mode',
      'preview',
      '--outDir',
      'dist/preview',
      '--logLevel',
      'warn',
    ])
  ) {
    return { passed: 0, failed: 1 }
  }
  const file = `${REPORTS}/journeys.json`
  env.PLAYWRIGHT_JSON_OUTPUT_NAME = file
  const ok = run('journeys', 'playwright', ['test', '--reporter=list,json'])
  return countsOf(ok, file, ({ stats }) => ({
    passed: stats.expected + stats.flaky,
    failed: stats.unexpected,
  }))
}

/** A run that broke before or beside its tests still counts as one failure. */
// oxlint-disable-next-line typescript/no-explicit-any -- two runners, two report formats
function countsOf(ok: boolean, file: string, read: (report: any) => Count): Count {
  try {
    const count = read(JSON.parse(readFileSync(file, 'utf8')))
    return ok || count.failed > 0 ? count : { ...count, failed: 1 }
  } catch {
    return { passed: 0, failed: 1 }
  }
}

function run(name: string, command: string, args: string[]): boolean {
  console.log(`\n— ${name}`)
  const { status, signal } = spawnSync(command, args, {
    stdio: 'inherit',
    env,
    shell: process.platform === 'win32',
    timeout: LONGEST_STEP_MS,
    killSignal: 'SIGKILL',
  })
  if (status !== 0) console.log(`✗ ${name}${signal ? ' did not end in time' : ''}`)
  return status === 0
}
