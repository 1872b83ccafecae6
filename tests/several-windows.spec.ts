import type { BrowserContext, Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'
import { watchRecording } from './watch-recording.ts'

// One clinician has the same session open twice, and does anything to both windows in any order.

const VISIT = 101
const STEPS = 12
const SEEDS = Number(process.env.SEEDS ?? 3)

/** The same numbers for the same seed. */
function randomFrom(seed: number) {
  let state = seed
  return <Item>(items: readonly [Item, ...Item[]]) => {
    state = (state * 48_271) % 2_147_483_647
    return items[state % items.length] ?? items[0]
  }
}

type Line = { text: string; timestamp: number }

async function storedLines(context: BrowserContext): Promise<Line[]> {
  const answer = await context.request.get(`/__local/state/visits/${VISIT}`)
  const { transcription }: { transcription: Line[] } = await answer.json()
  return transcription
}

/** The same words may be said again and again. */
function missingFrom(transcript: Line[], lines: Pick<Line, 'text'>[]) {
  const texts = transcript.map(({ text }) => text)
  return lines.filter(({ text }) => texts.splice(texts.indexOf(text) >>> 0, 1).length === 0)
}

const RECORD = /^(Start session|Resume)$/

/** Presses what the page offers at this moment, as somebody does who is in a hurry. */
async function press(page: Page, name: RegExp) {
  const button = page.getByRole('button', { name }).first()
  if (await button.isVisible()) await button.click({ timeout: 2_000 }).catch(() => {})
}

async function open(page: Page) {
  await page.goto(`/visits/${VISIT}/session`)
  await page.getByRole('tab', { name: 'Transcript & notes' }).waitFor()
}

const steps = {
  open,
  reload: (page: Page) => page.reload(),
  leave: (page: Page) => page.goto('about:blank'),
  record: (page: Page) => press(page, RECORD),
  pause: (page: Page) => press(page, /^Pause$/),
  listen: (page: Page) => page.waitForTimeout(1_500),
}
const NAMES = ['open', 'reload', 'leave', 'record', 'record', 'record', 'pause', 'listen', 'listen'] as const

for (let seed = 1; seed <= SEEDS; seed += 1) {
  test(`two windows in any order lose no word (seed ${seed})`, async ({ page, context, control, signIn }) => {
    test.slow()
    const choose = randomFrom(seed * 7_919)
    await control(
      { set: { path: 'settings', value: { timings: { 'spoken-word': 20 } } } },
      { set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } },
    )
    await signIn('owner')
    const windows = [page, await context.newPage()] as const
    const heard = [await watchRecording(windows[0]), await watchRecording(windows[1])]
    for (const each of windows) each.on('dialog', (question) => void question.accept())

    const story: string[] = []
    let before: Line[] = []
    async function look() {
      const now = await storedLines(context)
      expect(missingFrom(now, before), story.join(', ')).toEqual([])
      const lines = now.map(({ text, timestamp }) => `${timestamp} ${text}`)
      expect(lines, story.join(', ')).toEqual([...new Set(lines)])
      before = now
    }

    await steps.open(page)
    await page.getByRole('button', { name: 'Start session' }).first().click()
    await expect(page.getByRole('button', { name: 'Pause' }).first()).toBeVisible()
    await expect.poll(() => heard[0]?.lines()).not.toEqual([])
    for (let step = 0; step < STEPS; step += 1) {
      const index = choose([0, 1] as const)
      const name = choose(NAMES)
      story.push(`${name} ${index + 1}`)
      await steps[name](windows[index])
      await look()
    }

    const last = windows[choose([0, 1] as const)]
    story.push(`end ${windows.indexOf(last) + 1}`)
    await steps.open(last)
    await last.getByRole('button', { name: 'End session' }).first().click()
    await last.getByRole('button', { name: 'End and save' }).click()
    await expect(last).toHaveURL(new RegExp(`/visits/${VISIT}$`))
    await look()
    const finished = heard.flatMap(({ lines }) => lines()).filter(({ isBeforeBreak }) => !isBeforeBreak)
    expect(finished.length, 'nothing was recorded').toBeGreaterThan(0)
    expect(missingFrom(before, finished), story.join(', ')).toEqual([])
  })
}

test('a window knows what another one saved last before it was read anew', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await control({ set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } })
  await signIn('owner')
  await open(page)
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await expect(page.getByRole('button', { name: 'Pause' }).first()).toBeVisible()
  const second = await context.newPage()
  await second.goto('/')
  const pill = second.getByRole('button', { name: 'Return to active recording session' })
  await expect(pill).toContainText('Recording in another window')
  await expect(page.getByText(/^00:00:(?!00)\d\d$/)).toBeVisible()

  await page.reload()
  await expect(page.getByRole('button', { name: 'Resume' }).first()).toBeVisible()
  await expect(pill).toHaveText(/Paused · 00:00:(?!00)\d\d/)
})
