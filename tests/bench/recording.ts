import type { Page } from '@playwright/test'
import { serveRecordingPage } from '../recording-page/serve.ts'
import { readProcessorTime } from './support/processor-time.ts'
import { closeBrowser, openPage, resumeSession, serveProduct } from './support/product.ts'

// What a session costs the computer that records it: the page that clinicians look at, with its transcript open, beside
// the transcription engine alone, a page that only takes the microphone's audio and throws it away, and one that only
// moves a small box as often as a level meter moves: without a graphics card, each frame that is drawn is dear.

const VISIT_ID = 101
const MEASURED_MS = 60_000
const WARM_UP_MS = 5_000
const LONGEST_MEAN_DELAY_MS = 10

async function openSessionPage() {
  const product = await serveProduct()
  const page = await resumeSession(product, VISIT_ID)
  await page.getByRole('button', { name: 'Show transcription' }).click()
  return { page, close: product.close }
}

/** In percent of one processor core. */
async function measureLoad(page: Page) {
  const read = await readProcessorTime(page)
  await page.waitForTimeout(WARM_UP_MS)
  const before = await read()
  await page.waitForTimeout(MEASURED_MS)
  const after = await read()
  const percent = (seconds: number) => (100 * seconds) / (MEASURED_MS / 1_000)
  return {
    mainThread: percent(after.mainThread - before.mainThread),
    allThreads: percent(after.allThreads - before.allThreads),
  }
}

const session = await openSessionPage()
const { address, close, giveToken } = await serveRecordingPage()
const [engine, capture, frames] = await Promise.all([openPage(address), openPage(address), openPage(address)])
const delays = await engine.evaluateHandle(() => recordingPage.noteChunkDelays())
await engine.evaluate((token) => recordingPage.record(token), giveToken())
await capture.evaluate(() => void recordingPage.captureOnly())
await frames.evaluate(() => recordingPage.moveOnly())

// At the same time, so that all meet the same machine.
const pages = [session.page, engine, capture, frames]
const loads = await Promise.all(pages.map(measureLoad))
const { toPageMs, toSocketMs } = await delays.jsonValue()
await Promise.all(pages.map(closeBrowser))
await Promise.all([close(), session.close()])

const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length
const slowest = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.99)]
const describe = (times: number[]) =>
  `${mean(times).toFixed(2)} ms on average, 99 % within ${slowest(times)} ms`

console.log('Load while recording, in percent of one core: main thread, all threads of the page')
const names = [
  'session page, transcript open',
  'transcription engine alone',
  'only captured and thrown away',
  'only a small box that moves',
]
loads.forEach(({ mainThread, allThreads }, index) => {
  const figures = [mainThread, allThreads].map((percent) => percent.toFixed(1).padStart(6)).join(' ')
  console.log(`  ${names[index]?.padEnd(30)}${figures}`)
})
console.log(`From the end of an audio block (${toSocketMs.length} chunks)`)
console.log(`  to its bytes on the socket     ${describe(toSocketMs)}`)
console.log(`  to the page's thread           ${describe(toPageMs)}`)
if (!(mean(toSocketMs) < LONGEST_MEAN_DELAY_MS)) throw new Error('Audio waits on its way to the socket')
