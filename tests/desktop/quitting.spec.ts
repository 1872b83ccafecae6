/*
 * Quits and updates the desktop application with unsaved or unsent work at stake, and checks when
 * a question comes up and what survives. The helpers type a patient, save it and give the page
 * time to report its state to the shell, since the shell decides from what it was last told. A
 * refused quit or update leaves the application running, so one test can go on to the case without
 * a question. There the exit code 0 shows that nothing held it back.
 */
import type { Page } from '@playwright/test'
import { expect, test, untilShellKnows } from './fixtures.ts'

// Whoever quits or updates is asked when something would be lost, and only then.

test.use({ platform: 'win32' })

/** The page tells the shell each second what quitting would lose, and its timers run in order. */
async function tellShell(page: Page) {
  // 1,100 ms is one period of a second plus 100 ms to spare, so a report falls due within the wait
  // whenever it starts.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 1_100)))
  await untilShellKnows(page)
}

async function typePatient(page: Page) {
  await page.getByRole('link', { name: 'Patients' }).click()
  await page.getByRole('button', { name: 'New patient' }).click()
  await page.getByLabel('First name').fill('Zora')
  await page.getByLabel('Last name').fill('Quill')
  // Without this, a test could choose to quit before the shell has heard of the typed name, and no
  // question would come.
  await tellShell(page)
}

/** Its form goes once the patient is saved. The notice of it is gone after seconds, which a busy machine may sleep through. */
async function savePatient(page: Page) {
  const save = page.getByRole('button', { name: 'Save patient' })
  await save.click()
  await expect(save).toBeHidden()
}

test('quitting asks about a typed patient, and neither about a saved one nor about a session that has ended', async ({
  desktop,
}) => {
  const page = await desktop.signIn('owner')
  await typePatient(page)
  await desktop.call('tray.rightClick')
  await desktop.call('tray.choose', 'Quit Halvend (Dev)')
  expect(await desktop.answer('Cancel')).toMatchObject({ message: 'Some of your changes are not saved yet.' })
  await savePatient(page)

  await page.getByLabel('Home').click()
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  await page.getByRole('button', { name: 'End session' }).click()
  await page.getByRole('button', { name: 'End and save' }).click()
  await expect(page).toHaveURL(/visits\/\d+$/)
  // The shell may still hold the state of the running session. The quit below expects no question,
  // so a newer report has to come first.
  await tellShell(page)
  // The application may be gone before it can answer this call, so a rejection is no failure here.
  // The exit code decides.
  await desktop.call('tray.choose', 'Quit Halvend (Dev)').catch(() => undefined)
  expect(await desktop.ended()).toBe(0)
})

test('whoever quits in the middle of a long recording finds its last words after the restart', async ({
  desktop,
  control,
}) => {
  const say = (turn_order: number, transcript: string) => {
    const turn = { turn_order, transcript, turn_is_formatted: true, end_of_turn: true, words: [] }
    return control({ push: { to: 'speech', data: { type: 'Turn', ...turn } } })
  }
  const page = await desktop.signIn('owner')
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  await page.getByRole('button', { name: 'Show transcription' }).click()
  // More than a closing page can send.
  await say(1_000, 'A long story. '.repeat(6_000))
  // The story before it has 14 characters 6,000 times, so 84,000 in all. These words carry the
  // next number, 1,001 after 1,000, and are the end that would be missing if the transcript were
  // cut short.
  await say(1_001, 'The last words of today.')
  await expect(page.getByText('The last words of today.')).toBeVisible()

  // Set before the tray is used, because the test goes straight from the choice to waiting for the
  // end and answers nothing in between.
  await desktop.call('system.change', { buttons: ['Quit'] })
  await desktop.call('tray.rightClick')
  await desktop.call('tray.choose', 'Quit Halvend (Dev)')
  expect(await desktop.ended()).toBe(0)
  await desktop.start()
  const again = await desktop.page('main')
  await again.getByRole('button', { name: 'Return to active recording session' }).click()
  await again.getByRole('button', { name: 'Show transcription' }).click()
  await expect(again.getByText('The last words of today.')).toBeVisible()
})

test('an update asks about a typed patient, and not about a saved one', async ({ desktop, control }) => {
  const page = await desktop.signIn('owner')
  // The newer version has to be on offer before `fetchUpdate` looks for one.
  await control({ set: { path: 'settings', value: { latest_version: '2.4.0' } } })
  await desktop.fetchUpdate()
  const update = page.getByRole('button', { name: 'Update now' })
  await expect(update).toBeVisible()
  await typePatient(page)
  await desktop.call('tray.rightClick')
  await desktop.call('tray.choose', 'Restart to Update')
  expect(await desktop.answer('Cancel')).toMatchObject({ detail: 'Updating now loses them.' })
  // Cancel must leave the page as it was, with the typed name still in its field.
  await expect(page.getByLabel('First name')).toHaveValue('Zora')

  await savePatient(page)
  await tellShell(page)
  await update.click({ noWaitAfter: true }).catch(() => undefined) // its page goes with the click
  expect(await desktop.ended()).toBe(0)
})
