import type { Page } from '@playwright/test'
import { closeBrowser, openPage, resumeSession, serveProduct } from './support/product.ts'
import { LONG_TRANSCRIPT, LONG_TRANSCRIPT_TEXT } from './support/long-transcript.ts'

// A long session goes on while its transcript is scrolled, beside the same session with the same words as plain text.

const VISIT_ID = 101
const WARM_UP_MS = 2_000
const MEASURED_MS = 10_000
const FRAME_MS = 1_000 / 60

const product = await serveProduct()
const { world } = product
// Four times as fast as people talk.
world.settings.timings['spoken-word'] = 80
Object.assign(world.collection('visits').get(VISIT_ID) ?? {}, { transcription: LONG_TRANSCRIPT })

/** Runs in the page: how long each frame took while the text moves up and down. */
async function measureFrames(forMs: number) {
  const log = document.querySelector('[role=log]')
  const frames: number[] = []
  const start = performance.now()
  let last = start
  while (last - start < forMs) {
    const now = await new Promise(requestAnimationFrame)
    frames.push(now - last)
    last = now
    log?.scrollBy({ top: Math.floor((now - start) / 1_000) % 2 === 0 ? -120 : 120, behavior: 'instant' })
  }
  return frames.slice(1)
}

/** Runs in the page: the least that a browser has to do for so much text. */
function showPlainText(text: string) {
  const box = Object.assign(document.createElement('pre'), { role: 'log', textContent: text })
  box.style.cssText = 'height: 320px; flex: none; overflow: auto'
  document.querySelector('main')?.prepend(box)
}

async function record(showsTranscript: boolean) {
  const page = await openPage(product.world.origin)
  await resumeSession(product, VISIT_ID, page)
  const openMs = showsTranscript
    ? await openTranscript(page)
    : await page.evaluate(showPlainText, LONG_TRANSCRIPT_TEXT)
  await page.waitForTimeout(WARM_UP_MS)
  const frames = await page.evaluate(measureFrames, MEASURED_MS)
  await closeBrowser(page)
  return { openMs, frames }
}

async function openTranscript(page: Page) {
  const button = page.getByRole('button', { name: 'Show transcription' })
  return button.evaluate(async (element: HTMLElement) => {
    const start = performance.now()
    element.click()
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
    return performance.now() - start
  })
}

// At the same time, so that both meet the same machine.
const [plain, open] = await Promise.all([record(false), record(true)])
await product.close()

const dropped = (frames: number[]) => frames.filter((ms) => ms > 1.5 * FRAME_MS).length
const describe = (frames: number[]) =>
  `${dropped(frames)} of ${frames.length} frames dropped, the longest took ${Math.max(...frames).toFixed(0)} ms`

console.log(`A session of ${LONG_TRANSCRIPT.length} lines goes on for ${MEASURED_MS / 1_000} s`)
console.log(`  its transcript is scrolled  ${describe(open.frames)}`)
console.log(`  plain text is scrolled      ${describe(plain.frames)}`)
console.log(`  opening the transcript took ${open.openMs?.toFixed(0)} ms`)
if (dropped(open.frames) > dropped(plain.frames) + 0.1 * open.frames.length) {
  throw new Error('A long transcript costs frames')
}
