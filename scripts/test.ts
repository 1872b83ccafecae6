// Every check and every test, then one line that says how many held.
// Journeys begin as soon as the product is built, beside what is left of checks and rules; components after the rules.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { findOrInstallChromium, installPageBrowser } from './chromium.ts'
import { installFirefox } from './firefox.ts'
import { listSlowest, testTimes, type TestTime } from './test-times.ts'
import { installVirtualScreen } from './virtual-screen.ts'
import { installWebKit } from './webkit.ts'

type Count = { passed: number; failed: number }

/** What ended without a report counts as one failure. */
const BROKEN: Count = { passed: 0, failed: 1 }
const REPORTS = '.cache/reports'
/** A browser that never answers must end as a failure, not as a run without end. */
const LONGEST_STEP_MS = 60 * 60_000
const times: TestTime[] = []
const isQuick = process.argv.includes('--quick')

rmSync(REPORTS, { recursive: true, force: true })
mkdirSync(REPORTS, { recursive: true })

if (!isQuick) {
  findOrInstallChromium()
  installPageBrowser()
  installFirefox()
  installWebKit()
  installVirtualScreen()
}
const env: NodeJS.ProcessEnv = {
  ...process.env,
  ...(process.stdout.isTTY && { FORCE_COLOR: '1' }), // also where the output is held back
}

const rules = unitTests('rules', 'rules')
const counts = await Promise.all([checks(), rules, ...(isQuick ? [] : inBrowsers())])

const total = counts.reduce((sum, count) => ({
  passed: sum.passed + count.passed,
  failed: sum.failed + count.failed,
}))
console.log(`\nThe slowest tests:\n${listSlowest(times, 10)}`)
console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed > 0 ? 1 : 0

function inBrowsers(): Promise<Count>[] {
  const build = run('build for the journeys', 'tsx scripts/build-pages.ts')
  return [
    rules.then(() => unitTests('components', 'components')),
    build.then((isBuilt) => (isBuilt ? journeys() : BROKEN)),
  ]
}

async function checks(): Promise<Count> {
  const count = { passed: 0, failed: 0 }
  for (const [name, command] of [
    ['types of the pages', 'tsc -p tsconfig.json'],
    ['types of the service worker', 'tsc -p src/service-worker'],
    ['types of the desktop shell', 'tsc -p desktop'],
    ['types of the browser extension', 'tsc -p extension'],
    ['types of services, scripts and tests', 'tsc -p tsconfig.node.json'],
    ['lint', 'oxlint --type-aware --deny-warnings'],
    ['format', 'oxfmt --check .'],
    ['dead code', 'knip'],
  ] as const) {
    count[(await run(name, command)) ? 'passed' : 'failed'] += 1
  }
  return count
}

async function unitTests(name: string, project: string): Promise<Count> {
  const file = `${REPORTS}/${name}.json`
  const ok = await run(
    name,
    `vitest run --project ${project} --reporter=default --reporter=json --outputFile.json=${file}`,
  )
  return countsOf(ok, file, (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests }))
}

async function journeys(): Promise<Count> {
  const file = `${REPORTS}/journeys.json`
  env.PLAYWRIGHT_JSON_OUTPUT_NAME = file
  const ok = await run('journeys', 'playwright test --reporter=list,json')
  return countsOf(ok, file, ({ stats }) => ({
    passed: stats.expected,
    failed: stats.unexpected,
  }))
}

/** A run that broke before or beside its tests still counts as one failure. */
// oxlint-disable-next-line typescript/no-explicit-any -- two runners, two report formats
function countsOf(ok: boolean, file: string, read: (report: any) => Count): Count {
  try {
    const report = JSON.parse(readFileSync(file, 'utf8'))
    const count = read(report)
    times.push(...testTimes(report))
    return ok || count.failed > 0 ? count : { ...count, failed: 1 }
  } catch {
    return BROKEN
  }
}

/** Holds the output back until the step has ended, for others may run beside it. */
async function run(name: string, commandLine: string): Promise<boolean> {
  const [command = '', ...args] = commandLine.split(' ')
  const step = spawn(command, args, {
    stdio: ['ignore', 'pipe', 'pipe'],
    env,
    shell: process.platform === 'win32',
    timeout: LONGEST_STEP_MS,
    killSignal: 'SIGKILL',
  })
  let output = ''
  for (const stream of [step.stdout, step.stderr]) {
    stream.setEncoding('utf8').on('data', (text: string) => (output += text))
  }
  const startedAt = performance.now()
  const [status, signal] = await once(step, 'close')
  const seconds = ((performance.now() - startedAt) / 1_000).toFixed(0)
  if (status === 0) {
    console.log(`✓ ${name} (${seconds} s)`)
    return true
  }
  console.log(`\n${output.trim()}\n✗ ${name} (${seconds} s)${signal ? ' did not end in time' : ''}\n`)
  return false
}
