/*
 * Measures the longest frame while a long transcript is opened, searched and jumped through, and
 * sets it against the same words inserted as one plain element. All steps run on one page in a
 * fixed order, each starting from the state that the one before left.
 */
import type { Page } from '@playwright/test'
import { framesWhile } from './support/frames.ts'
import { LONG_TRANSCRIPT, LONG_TRANSCRIPT_TEXT } from './support/long-transcript.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'

// A finished session of three hours is opened and searched, beside the same words put into the page as plain text.

const VISIT_ID = 110
const SETTLE_MS = 1_500
/** A longer one is felt as a halt. */
const LONGEST_FRAME_MS = 50

const { world, close } = await serveProduct()
// Has to happen before the page is opened, as the visit is loaded with its transcript.
Object.assign(world.collection('visits').get(VISIT_ID) ?? {}, { transcription: LONG_TRANSCRIPT })
const page = await openPage(`${world.origin}/visits/${VISIT_ID}`)
const tab = page.getByRole('tab', { name: 'Full transcript' })
await tab.waitFor()
await page.waitForTimeout(SETTLE_MS)

/**
 * The pause is part of the measured time, so work that an action puts off for up to 1.5 seconds
 * still counts.
 */
async function longestFrame(during: () => Promise<unknown>) {
  const frames = await framesWhile(page, async () => {
    await during()
    await page.waitForTimeout(SETTLE_MS)
  })
  return Math.max(...frames)
}

/**
 * The text goes away after 500 ms, within the pause that follows, so its removal is measured too
 * and the next step finds the page without it.
 */
const showPlainText = (on: Page) =>
  on.evaluate((text) => {
    const box = Object.assign(document.createElement('pre'), { textContent: text })
    document.querySelector('main')?.prepend(box)
    setTimeout(() => box.remove(), 500)
  }, LONG_TRANSCRIPT_TEXT)

const plainMs = await longestFrame(() => showPlainText(page))
/**
 * Properties are evaluated from top to bottom: the search needs the opened tab, and the jump needs
 * the search.
 */
const measured = {
  'is opened': await longestFrame(() => tab.click()),
  'is searched for "e"': await longestFrame(async () => {
    await page.keyboard.press('Control+f')
    await page.keyboard.type('e')
  }),
  'jumps to the last match': await longestFrame(() => page.keyboard.press('Shift+Enter')),
}
await closeBrowser(page)
await close()

console.log(`The longest frame while a transcript of ${LONG_TRANSCRIPT.length} lines`)
for (const [what, ms] of Object.entries(measured)) console.log(`  ${what.padEnd(26)}${ms.toFixed(0)} ms`)
console.log(`  is shown as plain text    ${plainMs.toFixed(0)} ms`)
// The limit rises with the plain text on a slow machine: if that takes 80 ms, a step of 70 ms
// passes.
if (Math.max(...Object.values(measured)) > Math.max(LONGEST_FRAME_MS, plainMs)) {
  throw new Error('A long transcript holds the page up')
}
