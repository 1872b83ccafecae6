/*
 * Drives recording sessions through a browser page and compares what the live transcript shows
 * with what the local backend has saved. One pair of helpers reads the paragraphs on screen,
 * another asks the backend's state for the stored lines, and a normaliser strips both to bare
 * words so that they can be compared. Before each test the timing of spoken words is set and the
 * owner signs in. Two tests then set rules through control that break the starting or the ending
 * of a session, and release them before the page is expected to recover.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

/**
 * Exact, since a name otherwise matches as part of a longer one, whatever its capitals.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const transcript = (page: Page) => page.getByRole('log', { name: 'Transcript' })

/** Waits until so many lines have been said, then gives all that is on screen. */
async function hear(page: Page, lineCount: number) {
  const lines = transcript(page).getByRole('paragraph')
  // The index counts from zero, so a lineCount of 2 waits for the third paragraph. Reading the
  // texts below doesn't wait for anything, so without this an early call could come back empty.
  await expect(lines.nth(lineCount)).toBeVisible()
  return lines.allTextContents()
}

/**
 * Asks the backend directly, past the page's own view of the visit. A visit without a
 * transcription makes the map throw, so it can't pass for an empty one.
 */
async function savedLines(page: Page, visitId: number | string) {
  const answer = await page.request.get(`/__local/state/visits/${visitId}`)
  const { transcription }: { transcription: { text: string }[] } = await answer.json()
  return transcription.map(({ text }) => text)
}

/** A line gets its capitals and commas when its speaker has finished. */
const words = (lines: string[]) =>
  lines
    .join(' ')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}' ]/gu, '')

test.beforeEach(async ({ control, signIn }) => {
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 10 } } } })
  await signIn('owner')
})

test('a clinician starts, pauses, reloads, comes back and ends, and everything said is saved', async ({
  page,
}) => {
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await press(page, 'Show transcription')
  await expect(page.getByText('Recording…')).toBeVisible()
  const saidFirst = await hear(page, 2)

  await press(page, 'Pause')
  await expect(page.getByText('Paused').first()).toBeVisible()
  await page.getByRole('link', { name: 'Calendar' }).click()
  await press(page, 'Return to active recording session')
  await press(page, 'Resume')
  await press(page, 'Show transcription')
  // Counts on from what was there: three lines before the pause make this wait for index 5, the
  // sixth paragraph, so speech has to go on after the return.
  const saidBeforeReload = await hear(page, saidFirst.length + 2)

  // Has to be in place before the reload, because a question asked on leaving holds the page until
  // somebody answers it.
  page.on('dialog', (question) => void question.accept())
  await page.reload()
  await press(page, 'Resume')
  await press(page, 'Show transcription')
  await hear(page, saidBeforeReload.length + 2)
  await press(page, 'Pause')
  // Read after the pause and before the end, while the transcript is still on screen.
  const said = await transcript(page).getByRole('paragraph').allTextContents()
  // The session was started from the list, so its number is known from the address alone:
  // /visits/102/session would give 102.
  const visitId = /visits\/(\d+)/.exec(page.url())?.[1] ?? ''

  await press(page, 'End session')
  await press(page, 'End and save')
  // The closing $ tells the finished visit from its session page, whose address goes on with
  // /session. The saved lines are read after this.
  await expect(page).toHaveURL(new RegExp(`/visits/${visitId}$`))
  // The last words before a pause may arrive just after it.
  expect(words(await savedLines(page, visitId)).slice(0, words(said).length)).toBe(words(said))
  // Compared as one run of words, so it doesn't matter where lines are cut: "Well, yes." and "It
  // hurts" become "well yes it hurts".
  expect(words(said)).toContain(words(saidBeforeReload))
})

test('another visit opened while recording asks first, and no word of one gets into the other', async ({
  page,
}) => {
  const question = page.getByRole('dialog', { name: 'Session in progress' })
  // Changes the address without loading a new document, which would take the running recording
  // with it. pushState fires no event, so popstate is sent by hand to let the page notice.
  const openOther = () =>
    page.evaluate(() => {
      history.pushState({}, '', '/visits/102/session')
      dispatchEvent(new PopStateEvent('popstate'))
    })

  await page.goto('/visits/101/session')
  await press(page, 'Start session')
  await press(page, 'Show transcription')
  await hear(page, 1)
  await openOther()
  await question.getByRole('button', { name: 'Keep current session' }).click()
  await expect(page).toHaveURL(/visits\/101\/session/)
  await press(page, 'Show transcription')
  const saidInFirst = await hear(page, 3)

  await openOther()
  await question.getByRole('button', { name: 'Save & start new' }).click()
  await expect(question).toBeHidden()
  await press(page, 'Start session')
  await press(page, 'Show transcription')
  await hear(page, 1)
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page).toHaveURL(/visits\/102$/)

  const [first, second] = [await savedLines(page, 101), await savedLines(page, 102)]
  expect(words(first)).toContain(words(saidInFirst))
  // Guards the next check, which an empty second transcription would pass without proving
  // anything.
  expect(second.length).toBeGreaterThan(0)
  expect(second.filter((line) => first.includes(line))).toEqual([])
})

test('a session that cannot be ended stays open, and can go on', async ({ page, control }) => {
  await page.goto('/visits/101/session')
  await press(page, 'Start session')
  await expect(page.getByText('Recording…')).toBeVisible()
  // Set once the session is recording, because starting one sends a PUT to the visit as well.
  await control({ rule: { on: 'PUT /api/visits/*', status: 500, times: 0 } })
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page.getByText("We couldn't end this session, please end it again")).toBeVisible()
  await control({ release: {} })
  await press(page, 'Keep recording')
  await press(page, 'Resume')
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('a session that could not be started records at the second press, though the backend has heard the first', async ({
  page,
  control,
}) => {
  await page.goto('/visits/101/session')
  // Waits until the page has read the visit, since the rules below also cut off that reading.
  await expect(page.getByRole('button', { name: 'Start session', exact: true })).toBeVisible()
  // Nor can the page ask at once whether it has.
  const lookUp = { on: 'GET /api/visits/101', status: 0, times: 0 }
  // With lose, the backend carries out the request but the page gets no answer.
  await control({ rule: lookUp }, { rule: { on: 'PUT /api/visits/*', lose: true } })
  await press(page, 'Start session')
  await expect(page.getByText("We couldn't start the session. Try again")).toBeVisible()
  await control({ release: {} })
  const updates: unknown[] = []
  // Listens from the second press on, so the updates of the first one aren't among those checked.
  page.on('request', (request) => request.method() === 'PUT' && updates.push(request.postDataJSON()))
  await press(page, 'Start session')
  await expect(page.getByText('Recording…')).toBeVisible()
  // No other device is asked to stop: there is none.
  expect(updates).not.toContainEqual(expect.objectContaining({ status: 'paused' }))
})

test('no session starts for a patient whom a colleague has deleted, and the page says why', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('clinician')
  await page.goto('/patients/4')
  const start = page.getByRole('button', { name: 'Start session' }).last()
  await expect(start).toBeVisible()
  // Deleted behind the page's back, after the button has appeared, so the press comes from a page
  // that still believes in the patient.
  await control({ set: { path: 'patients/4', value: null } })
  await start.click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(page.getByText('This patient is no longer available.')).toBeVisible()
  await expect(page.getByText('This patient is no longer here')).toBeVisible()
})

test('on a phone, a pause moves nothing on the page', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await page.goto('/visits/102/session')
  await press(page, 'Start session')
  const notes = page.getByRole('textbox', { name: 'In-session notes' })
  await expect(page.getByRole('status').filter({ hasText: 'Recording…' })).toBeVisible()
  const before = await notes.boundingBox()
  await press(page, 'Pause')
  await expect(page.getByRole('status').filter({ hasText: 'Paused' })).toBeVisible()
  // Compares position and size, so a status that grew by one line and pushed the notes down would
  // show up here.
  expect(await notes.boundingBox()).toEqual(before)
})
