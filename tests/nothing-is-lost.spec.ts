import type { Page } from '@playwright/test'
import { followUp } from '../local/scripts/follow-up.ts'
import { expect, test } from './fixtures.ts'

const VISIT = 101

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const isRecording = (page: Page) => expect(page.getByText('Recording…')).toBeVisible({ timeout: 15_000 })

/** A line gets its capitals, commas and figures when its speaker has finished. */
const words = (lines: string[]) =>
  lines
    .join(' ')
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{N}' ]/gu, '')
    .split(/\s+/)

const scripted = words(
  followUp.turns.map(({ text }) => text.replaceAll('{full}', 'Helen Marsh').replaceAll('{first}', 'Helen')),
)

/** The words of the script that are missing in what was saved; null when one is there twice or out of order. */
function missingWords(saved: string[]) {
  const missing: string[] = []
  let place = 0
  for (const word of saved) {
    const next = scripted.indexOf(word, place)
    if (next === -1) return null
    missing.push(...scripted.slice(place, next))
    place = next + 1
  }
  return missing
}

test('a consultation is saved whole, whatever fails on the way', async ({
  page,
  context,
  control,
  signIn,
}) => {
  test.setTimeout(120_000)
  const transcript = page.getByRole('log', { name: 'Transcript' })
  const heardWords = async () => words(await transcript.getByRole('paragraph').allTextContents()).length
  const hearMore = async () => {
    const before = await heardWords()
    await expect.poll(heardWords, { timeout: 15_000 }).toBeGreaterThan(before + 15)
  }
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 25 } } } })
  await signIn('owner')
  page.on('dialog', (question) => void question.accept())
  await page.clock.install()

  await page.goto(`/visits/${VISIT}/session`)
  await press(page, 'Start session')
  await press(page, 'Show transcription')
  await hearMore()

  // The next connection of the token refresh breaks after a while, and saving fails twice.
  await control(
    { rule: { on: 'SOCKET /speech', cut_after: 30, close: { code: 1011, reason: '' } } },
    { rule: { on: `PUT /api/visits/${VISIT}`, status: 500, times: 2 } },
  )
  await page.clock.fastForward(479_000)
  await hearMore()

  await context.setOffline(true)
  await page.waitForTimeout(2_000)
  await context.setOffline(false)
  await isRecording(page)
  await hearMore()

  await page.reload()
  await press(page, 'Resume')
  await press(page, 'Show transcription')
  await hearMore()
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page).toHaveURL(new RegExp(`/visits/${VISIT}$`))

  const answer = await page.request.get(`/__local/state/visits/${VISIT}`)
  const { transcription }: { transcription: { text: string }[] } = await answer.json()
  const saved = words(transcription.map(({ text }) => text))
  expect(saved.length).toBeGreaterThan(60)
  // What the service had just sent when the line broke never reached the page: a moment's worth at most.
  expect(missingWords(saved)?.length).toBeLessThan(10)
})
