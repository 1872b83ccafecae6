import type { Page } from '@playwright/test'
import { setTimeout as sleep } from 'node:timers/promises'
import { recordingPageIsReady, serveRecordingPage } from '../recording-page/serve.ts'
import { BROWSER_THAT_HEARS, enter, resumeSession, serveProduct } from './support/product.ts'
import { openQuietPage } from './support/quiet-page.ts'

// What a session costs the computer that records it: the page that clinicians look at, with its transcript open, beside
// the transcription engine alone, a page that only takes the microphone's audio and throws it away, and one that only
// moves a small box as often as a level meter moves: without a graphics card, each frame that is drawn is dear.

const VISIT_ID = 101
const MEASURED_MS = 60_000
const WARM_UP_MS = 5_000
const DELAYS_MS = 20_000
const LONGEST_MEAN_DELAY_MS = 10

const product = await serveProduct()
const alone = await serveRecordingPage()

async function openSessionPage(page: Page) {
  await resumeSession(product, VISIT_ID, page)
  await page.getByRole('button', { name: 'Show transcription' }).click()
}

async function openAlone(page: Page) {
  await enter(page, alone.address)
  await recordingPageIsReady(page)
}

const record = async (page: Page) => {
  await openAlone(page)
  await page.evaluate((token) => recordingPage.record(token), alone.giveToken())
}

const pages: Record<string, (page: Page) => Promise<unknown>> = {
  'session page, transcript open': openSessionPage,
  'transcription engine alone': record,
  'only captured and thrown away': async (page) => {
    await openAlone(page)
    await page.evaluate(() => void recordingPage.captureOnly())
  },
  'only a small box that moves': async (page) => {
    await openAlone(page)
    await page.evaluate(() => recordingPage.moveOnly())
  },
}

/** In percent of one processor core. */
async function measureLoad(open: (page: Page) => Promise<unknown>) {
  const { visit, watchProcessor, close } = await openQuietPage(BROWSER_THAT_HEARS)
  await visit(open)
  const read = await watchProcessor()
  await sleep(WARM_UP_MS)
  const before = await read()
  await sleep(MEASURED_MS)
  const after = await read()
  await close()
  const percent = (seconds: number) => (100 * seconds) / (MEASURED_MS / 1_000)
  return [percent(after.mainThread - before.mainThread), percent(after.allThreads - before.allThreads)]
}

/** On a page of its own: each audio block gets a stamp, which costs something itself. */
async function measureDelays() {
  const { visit, close } = await openQuietPage(BROWSER_THAT_HEARS)
  const delays = await visit(async (page) => {
    await openAlone(page)
    const noted = await page.evaluateHandle(() => recordingPage.noteChunkDelays())
    await page.evaluate((token) => recordingPage.record(token), alone.giveToken())
    await page.waitForTimeout(DELAYS_MS)
    return noted.jsonValue()
  })
  await close()
  return delays
}

// At the same time, so that all meet the same machine.
const loads = await Promise.all(Object.values(pages).map(measureLoad))
const { toPageMs, toSocketMs } = await measureDelays()
await Promise.all([product.close(), alone.close()])

const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length
const slowest = (times: number[]) => times.toSorted((a, b) => a - b)[Math.floor(times.length * 0.99)]
const describe = (times: number[]) =>
  `${mean(times).toFixed(2)} ms on average, 99 % within ${slowest(times)} ms`

console.log('Load while recording, in percent of one core: main thread, all threads of the page')
Object.keys(pages).forEach((name, index) => {
  const figures = loads[index]?.map((percent) => percent.toFixed(1).padStart(6)).join(' ')
  console.log(`  ${name.padEnd(30)}${figures}`)
})
console.log(`From the end of an audio block (${toSocketMs.length} chunks)`)
console.log(`  to its bytes on the socket     ${describe(toSocketMs)}`)
console.log(`  to the page's thread           ${describe(toPageMs)}`)
if (!(mean(toSocketMs) < LONGEST_MEAN_DELAY_MS)) throw new Error('Audio waits on its way to the socket')
