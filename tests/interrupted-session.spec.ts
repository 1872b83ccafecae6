/*
 * Breaks the connection, or the order in which saves arrive, in the middle of a session and checks
 * that nothing typed is lost. Going offline is done on the whole browser context, and the return
 * of 'Recording…' or of an enabled tab tells the tests when to go on. One test also stops the
 * page's clock, to decide itself when the notes count as resting. The last one holds a save on the
 * server and compares what is stored with what the page shows.
 */
import { expect, stopClock, test } from './fixtures.ts'

test('notes stay open through a lost connection, which is shown large once they rest', async ({
  page,
  context,
  signIn,
}) => {
  // Installed before the page loads, so that its timers run on the clock that is stopped and
  // resumed below.
  await page.clock.install()
  await signIn('owner')
  await page.goto('/visits/102/session')
  await page.getByRole('button', { name: 'Start session' }).click()
  await page.getByText('Recording…').waitFor()
  const notes = page.getByRole('textbox', { name: 'In-session notes' })
  const alert = page.getByRole('alertdialog', { name: 'Connection lost' })

  await notes.click()
  // Two seconds without a key would count as rest.
  await stopClock(page)
  await page.keyboard.type('Sleeps badly,')
  await context.setOffline(true)
  await page.keyboard.type(' wakes at four,')
  // With time running again the notes come to rest, and the large notice may appear. Until here
  // the typing went on through the break without being interrupted.
  await page.clock.resume()
  await alert.getByRole('button', { name: 'Got it' }).click()
  // Closing the notice must give the focus back, as the next words are typed without a click into
  // the field.
  await expect(notes).toBeFocused()
  await page.keyboard.type(' drinks coffee.')
  await context.setOffline(false)
  await page.getByText('Recording…').waitFor()
  await expect(notes).toBeFocused()
  await expect(notes).toHaveValue('Sleeps badly, wakes at four, drinks coffee.')

  await page.getByRole('tab', { name: 'Patient info' }).click()
  await context.setOffline(true)
  await alert.getByRole('button', { name: 'Got it' }).click()
  await notes.click()
  await context.setOffline(false)
  await page.getByText('Recording…').waitFor()
  await expect(notes).toBeFocused()

  // This notice is closed before the page is left. Coming back during the same break must show the
  // small alert and not the large one a second time.
  await context.setOffline(true)
  await alert.getByRole('button', { name: 'Got it' }).click()
  await page.getByRole('link', { name: 'Patients' }).click()
  await page.getByRole('button', { name: 'Return to active recording session' }).click()
  await expect(page.getByRole('alert').filter({ hasText: 'Connection lost' })).toBeVisible()
  await expect(alert).toBeHidden()
})

test('a new patient and a new name are typed to their end through a lost connection', async ({
  page,
  context,
  control,
  signIn,
}) => {
  // Without a patient the visit offers 'New patient' in its tab, which this test needs.
  await control({ set: { path: 'visits/102', value: { patient_id: null } } })
  await signIn('owner')
  await page.goto('/visits/102/session')
  await page.getByRole('button', { name: 'Start session' }).click()
  await page.getByText('Recording…').waitFor()
  await page.getByRole('button', { name: 'Edit' }).click()
  const name = page.getByRole('textbox', { name: 'Session title' })
  await name.fill('First visit')
  await page.getByRole('tab', { name: 'Patient info' }).click()
  await page.getByRole('button', { name: 'New patient' }).click()
  const firstName = page.getByRole('textbox', { name: 'First name' })
  await firstName.fill('Zora')

  await context.setOffline(true)
  await page
    .getByRole('alertdialog', { name: 'Connection lost' })
    .getByRole('button', { name: 'Got it' })
    .click()
  await expect(firstName).toHaveValue('Zora')
  await context.setOffline(false)
  // The open form can hide the rest of the page from assistive technology, hence `includeHidden`.
  // The enabled tab is the sign that the connection is back.
  await expect(page.getByRole('tab', { name: 'Patient info', includeHidden: true })).toBeEnabled()
  await expect(firstName).toHaveValue('Zora')
  // Escape closes the patient's form, and the title behind it must still be in editing with its
  // unsaved text.
  await page.keyboard.press('Escape')
  await expect(name).toHaveValue('First visit')
})

test('in-session notes outlive saves from before a reload that arrive late', async ({
  page,
  context,
  control,
  signIn,
}) => {
  const notes = page.getByRole('textbox', { name: 'In-session notes' })
  const storedNotes = async (): Promise<unknown> => {
    const answer = await context.request.get('/__local/state/visits/102')
    return (await answer.json()).personal_notes
  }
  await control({ set: { path: 'visits/102', value: { status: 'paused', duration: 60 } } })
  await signIn('owner')
  await page.goto('/visits/102/session')
  // Lets the reload go ahead should the page ask whether to leave with unsaved notes.
  page.on('dialog', (dialog) => void dialog.accept())
  await control({ rule: { on: 'PUT /api/visits/102', hold: true } })
  const late = page.waitForRequest((request) => request.method() === 'PUT')
  await notes.fill('Sleeps badly.')
  await late
  await page.reload()
  await expect(notes).toHaveValue('Sleeps badly.')
  await notes.fill('Sleeps badly. Wakes at four.')
  // The first save is still held while this newer one is stored, so the two are now sure to arrive
  // in the wrong order.
  await expect.poll(storedNotes).toBe('Sleeps badly. Wakes at four.')
  await control({ release: {} })
  // The late save has overwritten the newer one. This is the damage that ending the session has to
  // repair from what the page holds.
  await expect.poll(storedNotes).toBe('Sleeps badly.')

  await page.getByRole('button', { name: 'End session' }).click()
  await page.getByRole('button', { name: 'End and save' }).click()
  await expect(page).toHaveURL(/visits\/102$/)
  expect(await storedNotes()).toBe('Sleeps badly. Wakes at four.')
})
