import type { Page } from '@playwright/test'

/** How long each frame of the page took while something was done, in ms. */
export async function framesWhile(page: Page, during: () => Promise<unknown>) {
  const frames = page.evaluate(noteFrames)
  await during()
  await page.evaluate(() => document.body.removeAttribute('data-noting'))
  return (await frames).slice(1)
}

/** Runs in the page, until the mark is taken from it. */
async function noteFrames() {
  const frames: number[] = []
  document.body.dataset['noting'] = 'frames'
  let last = performance.now()
  while (document.body.dataset['noting']) {
    const now = await new Promise(requestAnimationFrame)
    frames.push(now - last)
    last = now
  }
  return frames
}
