import { chromium } from '@playwright/test'
import { execFileSync } from 'node:child_process'
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServices } from '../../local/services.ts'
import { findOrInstallChromium } from '../../scripts/chromium.ts'
import { servePages } from './support/serve-pages.ts'

// From nothing to a sign-in page that takes an e-mail address, beside a React page that holds one field and no more.

const STARTS = 7

const services = await startServices()
process.env['API_URL'] = `${services.world.origin}/api`
process.env['SENTRY_DSN'] = '' // no collector stands beside these pages
process.env['GA4_MEASUREMENT_ID'] = ''

function serveBuild(root: string) {
  const outDir = mkdtempSync(join(tmpdir(), 'halvend-start-'))
  const options = [
    '--config',
    'vite.config.ts',
    '--mode',
    'preview',
    '--outDir',
    outDir,
    '--logLevel',
    'error',
  ]
  execFileSync('node_modules/.bin/vite', ['build', root, ...options], { stdio: 'inherit' })
  return servePages(outDir)
}

type Start = { ms: number; kilobytes: number }

/** Each start in a browser of its own: nothing is cached, neither files nor compiled code. */
async function startCold(address: string): Promise<Start> {
  const browser = await chromium.launch({ executablePath: findOrInstallChromium() })
  const page = await browser.newPage()
  const network = await page.context().newCDPSession(page)
  let bytes = 0
  network.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength))
  await network.send('Network.enable')
  await page.addInitScript(noteFirstField)
  await page.goto(address, { waitUntil: 'networkidle' })
  const ms = await page.evaluate(() => firstFieldAt)
  await browser.close()
  return { ms, kilobytes: bytes / 1_000 }
}

declare global {
  var firstFieldAt: Promise<number>
}

/** Runs in the page: when the first field has been painted. */
function noteFirstField() {
  globalThis.firstFieldAt = new Promise((resolve) => {
    const observer = new MutationObserver(() => {
      if (!document.querySelector('input:enabled')) return
      observer.disconnect()
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now())))
    })
    observer.observe(document, { childList: true, subtree: true })
  })
}

const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN

const pages = { signIn: await serveBuild('.'), empty: await serveBuild('tests/bench/empty-page') }
const starts: Record<keyof typeof pages, Start[]> = { signIn: [], empty: [] }
for (let start = 0; start < STARTS; start += 1) {
  starts.signIn.push(await startCold(`${pages.signIn.address}/login`))
  starts.empty.push(await startCold(pages.empty.address))
}
await Promise.all([pages.signIn.close(), pages.empty.close(), services.close()])

console.log(`From a cold start until a field can be filled (median of ${STARTS})`)
for (const [name, runs] of [
  ['sign-in page', starts.signIn],
  ['empty React page', starts.empty],
] as const) {
  const ms = median(runs.map((run) => run.ms)).toFixed(0)
  const kilobytes = median(runs.map((run) => run.kilobytes)).toFixed(0)
  console.log(`  ${name.padEnd(18)}${ms.padStart(5)} ms  ${kilobytes.padStart(5)} kB transferred`)
}
