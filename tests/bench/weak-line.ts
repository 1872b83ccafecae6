import type { Page } from '@playwright/test'
import { usedDevice } from '../fixtures.ts'
import { closeBrowser, openPage, serveProduct } from './support/product.ts'
import { openSlowLine } from './support/slow-line.ts'

// The same talk over a line that is slower than speech, and over a good one: how many of its words are saved, and how long
// "End and save" takes.

const VISIT_ID = 101
const TALK_MS = 90_000
/** A busy machine opens a page slowly. */
const LONGEST_STEP_MS = 120_000
const WEAK = { up: 20, down: 62, latencyMs: 200 }
/** The service reads its script out while it hears somebody, and no two connections begin at the same sample. */
const LEAST_SHARE_OF_WORDS = 0.95

async function record(speed: Partial<typeof WEAK>) {
  const services = await serveProduct()
  const { world } = services
  const { line, ...slowLine } = await openSlowLine(Number(new URL(world.origin).port))
  const visit = world.collection('visits').get(VISIT_ID)
  Object.assign(visit ?? {}, {
    status: 'paused',
    visit_type: 'in_person',
    transcription_pipeline: 'realtime',
  })
  const page = await openPage(slowLine.origin)
  page.setDefaultTimeout(LONGEST_STEP_MS)
  await page.addInitScript(usedDevice)
  await page.goto(`${slowLine.origin}/visits/${VISIT_ID}/session`)
  await page.getByRole('button', { name: 'Resume', exact: true }).click()
  await page.getByText('Recording…').waitFor()
  Object.assign(line, speed)
  await page.waitForTimeout(TALK_MS)
  const seconds = await endSession(page)
  const words = world
    .collection('visits')
    .get(VISIT_ID)
    ?.transcription.flatMap(({ text }) => text.split(' '))
  await closeBrowser(page)
  slowLine.close()
  await services.close()
  return { words: words?.length ?? 0, seconds }
}

async function endSession(page: Page) {
  await page.getByRole('button', { name: 'End session' }).first().click()
  const pressedAt = performance.now()
  await page.getByRole('button', { name: 'End and save' }).click()
  await page.waitForURL(`**/visits/${VISIT_ID}`, { timeout: 300_000 })
  return (performance.now() - pressedAt) / 1_000
}

const [good, weak] = await Promise.all([record({}), record(WEAK)])
for (const [name, { words, seconds }] of Object.entries({ 'good line': good, 'weak line': weak })) {
  console.log(`  ${name}   ${words} words saved, ${seconds.toFixed(0)} s after "End and save"`)
}
if (weak.words < LEAST_SHARE_OF_WORDS * good.words) throw new Error('Words are lost over a weak line')
