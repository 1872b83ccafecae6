import { chromium, type Page } from '@playwright/test'
import { findOrInstallChromium } from '../../scripts/chromium.ts'
import { serveRecordingPage } from '../recording-page/serve.ts'

const MEASURED_MS = 60_000
const WARM_UP_MS = 5_000
const LONGEST_MEAN_DELAY_MS = 10

const { address, close, giveToken } = await serveRecordingPage()

/** Each page in a browser of its own, so that none pays for the other. */
async function openPage() {
  const args = ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream']
  const browser = await chromium.launch({ executablePath: findOrInstallChromium(), args })
  const page = await browser.newPage()
  await page.goto(address)
  return page
}

/** Milliseconds that the page's own thread works in a minute. */
async function threadTime(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN) * 1_000
  }
  await page.waitForTimeout(WARM_UP_MS)
  const before = await worked()
  await page.waitForTimeout(MEASURED_MS)
  return (await worked()) - before
}

const [recording, reference] = await Promise.all([openPage(), openPage()])
const delays = await recording.evaluateHandle(() => recordingPage.noteChunkDelays())
await recording.evaluate((token) => recordingPage.record(token), giveToken())
await reference.evaluate(() => void recordingPage.captureOnly())

const [recordingMs, referenceMs] = await Promise.all([recording, reference].map(threadTime))
const { toPageMs, toSocketMs } = await delays.jsonValue()
for (const page of [recording, reference]) await page.context().browser()?.close()
await close()

const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length
const slowest = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.99)]
const describe = (times: number[]) =>
  `${mean(times).toFixed(2)} ms on average, 99 % within ${slowest(times)} ms`

console.log('Work of the main thread in a minute of recording')
console.log(`  recorded and transcribed       ${recordingMs?.toFixed(0)} ms`)
console.log(`  only captured and thrown away  ${referenceMs?.toFixed(0)} ms`)
console.log(`From the end of an audio block (${toSocketMs.length} chunks)`)
console.log(`  to its bytes on the socket     ${describe(toSocketMs)}`)
console.log(`  to the page's thread           ${describe(toPageMs)}`)
if (!(mean(toSocketMs) < LONGEST_MEAN_DELAY_MS)) throw new Error('Audio waits on its way to the socket')
