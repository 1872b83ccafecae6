import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { startServices } from '../../local/services.ts'
import { findOrInstallChromium } from '../../scripts/chromium.ts'
import { servePages, type Start } from './support/serve-pages.ts'

// From nothing to a sign-in page that takes an e-mail address, beside a React page that holds one field and no more.

const STARTS = 7
const MOST_SCRIPT_KB = 300
/** 2.8, rounded as it is printed. */
const MOST_TIMES_EMPTY_PAGE = 2.85
/** Cleared before the next run: a browser that has just ended may still write into its own. */
const PROFILES = '.cache/cold-starts'
rmSync(PROFILES, { recursive: true, force: true })
mkdirSync(PROFILES, { recursive: true })

const services = await startServices()
process.env['API_URL'] = `${services.world.origin}/api`
process.env['SENTRY_DSN'] = '' // no collector stands beside these pages
process.env['GA4_MEASUREMENT_ID'] = ''

function build(root: string, config: string): string {
  const outDir = mkdtempSync(join(tmpdir(), 'halvend-start-'))
  const options = ['--config', config, '--mode', 'preview', '--outDir', outDir, '--logLevel', 'error']
  execFileSync('node_modules/.bin/vite', ['build', root, ...options], { stdio: 'inherit' })
  return outDir
}

type Pages = Awaited<ReturnType<typeof servePages>>

/**
 * Each start in a browser of its own, so that nothing is cached, neither files nor compiled code; and one that nobody
 * inspects, as at a clinician's: an inspected page reads its whole script a second time for the first `new Error()`.
 */
async function startCold(pages: Pages, path = ''): Promise<Start> {
  const profile = mkdtempSync(resolve(PROFILES, 'start-'))
  const started = pages.nextStart()
  const options = ['--headless', '--no-sandbox', '--no-first-run', `--user-data-dir=${profile}`]
  const browser = spawn(findOrInstallChromium(), [...options, pages.address + path], { stdio: 'ignore' })
  const ended = once(browser, 'exit')
  try {
    return await started
  } finally {
    browser.kill()
    await ended
  }
}

const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN

const product = build('.', 'tests/bench/support/contents.vite.config.ts')
const pages = {
  signIn: await servePages(product),
  empty: await servePages(build('tests/bench/empty-page', 'vite.config.ts')),
}
const starts: Record<keyof typeof pages, Start[]> = { signIn: [], empty: [] }
for (let start = 0; start < STARTS; start += 1) {
  starts.signIn.push(await startCold(pages.signIn, '/login'))
  starts.empty.push(await startCold(pages.empty))
}
await Promise.all([pages.signIn.close(), pages.empty.close(), services.close()])

const medianMs = (runs: Start[]) => median(runs.map(({ ms }) => ms))
const [signInMs, emptyMs] = [medianMs(starts.signIn), medianMs(starts.empty)]
const times = signInMs / emptyMs
const files = Object.entries(starts.signIn.at(-1)?.files ?? {}).toSorted(([, one], [, other]) => other - one)
const scriptKb = files.reduce((sum, [name, size]) => sum + (name.endsWith('.js') ? size : 0), 0)
const contents: [string, number][] = JSON.parse(readFileSync(join(product, 'contents.json'), 'utf8'))

const list = (rows: [string, number][]) =>
  rows.map(([name, size]) => `${size.toFixed(0).padStart(7)} kB  ${name}`).join('\n')

console.log(`From a cold start until a field can be filled (median of ${STARTS})
  sign-in page      ${signInMs.toFixed(0).padStart(5)} ms
  empty React page  ${emptyMs.toFixed(0).padStart(5)} ms
  ${times.toFixed(1)} times the empty page (goal: ${MOST_TIMES_EMPTY_PAGE}), ${scriptKb.toFixed(0)} kB of script (goal: ${MOST_SCRIPT_KB})
What is downloaded for it
${list(files)}
What the script is made of
${list(contents.filter(([, size]) => size >= 1))}`)
if (scriptKb > MOST_SCRIPT_KB || times > MOST_TIMES_EMPTY_PAGE) process.exitCode = 1
