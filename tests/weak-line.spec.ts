/*
 * Ends sessions whose last words are still on their way, and checks that the backend ends up with
 * a completed visit. Most tests begin with `endOverWeakLine`, which records until lines are on
 * screen, slows the line down and ends the session; the test then reloads, signs out or opens
 * another window before it calls `slowDown(false)`, if it does so. What the page shows is checked
 * by its buttons and texts, what is kept by `stored`.
 */
import type { Page } from '@playwright/test'
import { expect, test as base } from './fixtures.ts'
import { openWeakLine } from './held-words.ts'
import { signInByForm } from './sign-in-form.ts'

const VISIT = 101

/**
 * Names match in full, so 'End session' doesn't find a longer name. Where several buttons share a
 * name, the first in the document gets the press.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click()

/**
 * Asks for the state behind the page, so a text on screen can't pass for a saved one. Lines are
 * only counted: tests compare a count from before with one from after.
 */
async function stored(page: Page, visitId = VISIT) {
  const answer = await page.request.get(`/__local/state/visits/${visitId}`)
  const { status, transcription }: { status: string; transcription: unknown[] } = await answer.json()
  return { status, lines: transcription.length }
}

/**
 * The fixture gives a function, not its result, so a test can set up its dialog handler before the
 * session starts.
 */
const test = base.extend<{ endOverWeakLine: () => ReturnType<typeof openWeakLine> }>({
  /** Presses "End and save" while the last words are still to come. Gives what makes the line weak or good. */
  endOverWeakLine: async ({ page, control, signIn }, provide) => {
    await provide(async () => {
      // Comes before the page is opened, while the line itself stays good until `slowDown(true)`.
      const slowDown = await openWeakLine(page)
      await control({ set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } })
      await signIn('owner')
      await page.goto(`/visits/${VISIT}/session`)
      await press(page, 'Start session')
      await press(page, 'Show transcription')
      const lines = page.getByRole('log', { name: 'Transcript' }).getByRole('paragraph')
      // A second paragraph proves that words arrive. Slowing down earlier could leave a session
      // with no lines to compare with.
      await expect(lines.nth(1)).toBeVisible()
      await slowDown(true)
      await page.waitForTimeout(3_000) // somebody speaks
      await press(page, 'End session')
      await press(page, 'End and save')
      return slowDown
    })
  },
})

test('an ended session whose last words are late outlives reloads, gives way to the next one, and gets them later', async ({
  page,
  endOverWeakLine,
}) => {
  // With a listener in place, Playwright leaves each dialog to it, and the page stands still until
  // it is answered. Accepting lets the reload go ahead.
  page.on('dialog', (question) => void question.accept())
  const slowDown = await endOverWeakLine()

  await page.reload()
  const ending = page.getByRole('dialog', { name: 'End session' })
  await expect(ending.getByRole('button', { name: 'End and save' })).toBeDisabled()
  await page.goto('/visits/102/session')
  await press(page, 'Not now')
  // Visit 102 was asked for, but 'Not now' leads back to the session that is still ending.
  await expect(page).toHaveURL(new RegExp(`/${VISIT}/session$`))
  await press(page, 'Go on meanwhile')
  await expect(page.getByText('Saving…')).toBeVisible()

  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await press(page, 'Go on now')
  await expect(page).toHaveURL(/\/session$/)
  // Counted while the line is still weak, so it is the number without the late words. If it is 4
  // here, the last check of this test needs at least 5.
  const { status, lines: linesAtEnd } = await stored(page)
  expect(status).toBe('completed')
  await slowDown(false)
  await expect(page.getByText('Recording…')).toBeVisible()
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page).toHaveURL(/\/visits\/\d+$/)

  await page.goto(`/visits/${VISIT}`)
  await press(page, 'Write them down')
  await expect(page.getByText("Your note doesn't include it yet.")).toBeVisible()
  await expect(page.getByText("Some words of this session aren't written down yet")).toBeHidden()
  const written = await stored(page)
  expect(written.status).toBe('completed')
  expect(written.lines).toBeGreaterThan(linesAtEnd)
})

test('missing words are looked for before an ended session opens for them, and an open one is never ended for them', async ({
  page,
  control,
  signIn,
}) => {
  const is = (status: string) =>
    control({ set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person', status } } })
  const writeDown = page.getByRole('button', { name: 'Write them down' })
  await is('completed')
  await signIn('owner')
  await page.goto('/')
  // The script below copies this value into the entry. Read too early, it would be null, and the
  // entry would belong to nobody.
  await page.waitForFunction(() => localStorage.getItem('halvend.signed-in-user'))
  // The function runs in the browser and can't see `VISIT`, so the number is handed over as an
  // argument.
  await page.evaluate((visitId) => {
    const user = localStorage.getItem('halvend.signed-in-user')
    const state = { missing: [{ id: 'words', user, visitId, isHeard: true }] }
    localStorage.setItem('missing-words-storage', JSON.stringify({ state, version: 0 }))
  }, VISIT)
  await page.goto(`/visits/${VISIT}`)
  await writeDown.click()
  await expect(page.getByText("This window doesn't have them.")).toBeVisible()

  // As another device goes on with it.
  await is('in_progress')
  await page.reload()
  await writeDown.click()
  await expect(page).toHaveURL(/\/session$/)
  await expect(page.getByRole('button', { name: 'End session' }).first()).toBeEnabled()
})

test('the end of a session that the backend transcribes outlives a reload before it had a connection', async ({
  page,
  control,
  signIn,
}) => {
  const status = async () => (await stored(page, 1101)).status
  page.on('dialog', (question) => void question.accept())
  await control({ set: { path: 'visits/1101', value: { visit_type: 'in_person' } } })
  await signIn('solo')
  await page.goto('/visits/1101/session')
  await press(page, 'Start session')
  await expect(page.getByText('Recording…')).toBeVisible()
  // Set only once the recording runs, and before the presses that end it. It holds over the
  // reload, until `release`.
  await control({ rule: { on: 'PUT /api/visits/1101', status: 0, times: 0 } })
  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page).toHaveURL(/\/visits\/1101$/)

  await page.reload()
  await control({ release: {} })
  await expect.poll(status).toBe('completed')
  await expect(page).toHaveURL(/\/visits\/1101$/)
})

test('a session whose clinician signs out while it ends is ended with its last words once they are back', async ({
  page,
  endOverWeakLine,
}) => {
  const slowDown = await endOverWeakLine()
  await press(page, 'Go on meanwhile')
  // Taken before signing out, as the mark that the late words must pass.
  const { lines } = await stored(page)
  await press(page, 'Olivia Reyes')
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await press(page, 'Yes')
  // Both questions are answered with 'Yes'. Waiting for the second one's text keeps the next press
  // from landing on the first again.
  await expect(page.getByText("Part of your work isn't saved yet.")).toBeVisible()
  await press(page, 'Yes')
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()

  await slowDown(false)
  await signInByForm(page, 'owner')
  // Status and count come from one answer, so they belong to the same moment. With 4 lines before,
  // a completed visit with 4 is not whole yet, one with 5 is.
  const isWhole = async () => {
    const { status, lines: written } = await stored(page)
    return status === 'completed' && written > lines
  }
  await expect.poll(isWhole).toBe(true)
})

test('a session that still waits for its last words makes way for the next one in another window', async ({
  page,
  context,
  endOverWeakLine,
}) => {
  // What it returns is not kept: the line stays weak to the end of this test.
  await endOverWeakLine()

  // A page of the same context shares cookies and local storage with the first, so it is signed in
  // too.
  const other = await context.newPage()
  await other.goto('/')
  await press(other, 'Start session')
  await other.getByRole('menuitem', { name: 'In-person' }).click()
  await press(other, 'Save & start new')
  await expect(other.getByText('Recording…')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Write them down' })).toBeVisible()
  await other.close()
})

test('a tab that is closed right after "Go on now" leaves a record that says what it lacks', async ({
  page,
  context,
  endOverWeakLine,
}) => {
  page.on('dialog', (question) => void question.accept())
  await endOverWeakLine()
  await page.route(`**/api/visits/${VISIT}`, async (route) => {
    // The request is carried out for every method, so the backend does end the session; only the
    // answer to a PUT is held back.
    const response = await route.fetch()
    // The page never hears that its session has ended.
    if (route.request().method() !== 'PUT') await route.fulfill({ response })
  })
  await press(page, 'Go on meanwhile')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await press(page, 'Go on now')
  // Leaving before this could cut off the request that ends the session.
  await expect.poll(async () => (await stored(page)).status).toBe('completed')
  await page.goto('about:blank')

  // The route above belongs to `page` alone, so this one gets all its answers.
  const other = await context.newPage()
  await other.goto(`/visits/${VISIT}`)
  await expect(other.getByRole('button', { name: 'Write them down' })).toBeVisible()
  await other.close()
})
