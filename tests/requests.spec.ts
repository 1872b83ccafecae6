/*
 * Breaks chosen requests, or changes the data behind an open page, and checks what the page then
 * tells its user. A rule or change works from the moment it is set, so the tests first bring the
 * page to the point where the request is about to leave. Two helpers fill and save the dialog for
 * a new patient, and the tests that use them install a fake clock to leap over long waits.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

// What becomes of a request that is answered late, never, or with a refusal.

const dialog = (page: Page) => page.getByRole('dialog')

/**
 * Leaves the dialog open and unsaved, so that rules can be set between filling and saving. The
 * name is the same at each call, which lets a test enter one patient twice.
 */
async function fillPatient(page: Page) {
  await page.getByRole('button', { name: 'New patient' }).click()
  await dialog(page).getByLabel('First name').fill('Zora')
  await dialog(page).getByLabel('Last name').fill('Quill')
}
const savePatient = (page: Page) => page.getByRole('button', { name: 'Save patient' }).click()

test('a patient who was saved without an answer is there, once, however much later they are saved again', async ({
  page,
  signIn,
  control,
  log,
}) => {
  // Installed before the page loads, so that the timers of the page run on this clock from the
  // start.
  await page.clock.install()
  await signIn('solo')
  await page.goto('/patients')
  await fillPatient(page)
  // Nor can the page ask at once what became of them.
  const lookUp = { on: 'GET /api/patients', skip: 1, status: 0 }
  // The POST is carried out and its answer lost, so the patient exists while the page can only
  // report a failure.
  await control({ rule: { on: 'POST /api/patients', lose: true } }, { rule: lookUp })
  await savePatient(page)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await page.getByRole('link', { name: 'Home' }).first().click()
  // Makes sure that the list of patients has been left before time leaps.
  await page.getByRole('button', { name: 'New patient' }).waitFor({ state: 'hidden' })
  // Ten minutes, written as minutes and seconds.
  await page.clock.fastForward('10:00')
  await page.getByRole('link', { name: 'Patients' }).first().click()
  await fillPatient(page)
  await savePatient(page)
  await expect(page.getByText('"Zora Quill" was added')).toBeVisible()
  // Two saves but one POST: the second save found the patient instead of making another.
  expect(await log('on=POST /api/patients')).toHaveLength(1)
})

test('a save that is never answered gives its dialog back', async ({ page, signIn, control }) => {
  await page.clock.install()
  await signIn('solo')
  await page.goto('/patients')
  await fillPatient(page)
  await control({ rule: { on: 'POST /api/patients', hold: true } })
  await savePatient(page)
  const cancel = dialog(page).getByRole('button', { name: 'Cancel' })
  // Shows that the save is under way before the clock leaps. The rule is not released in this
  // test, so only the page itself can end the waiting.
  await expect(cancel).toBeDisabled()
  // At one stroke: the notice that follows must not run out of its time, too.
  await page.clock.fastForward(30_000)
  await expect(page.getByText('Something went wrong')).toBeVisible()
  await expect(dialog(page).getByLabel('First name')).toHaveValue('Zora')
  await cancel.click()
  await expect(dialog(page)).toBeHidden()
})

// Both cases take the patient away while a dialog is open: the first empties the care team, the
// second removes the record with null. They differ in what the page says afterwards.
for (const { is, change, says } of [
  {
    is: 'taken from a clinician',
    change: { care_team_ids: [] },
    says: "You don't have access to this patient",
  },
  { is: 'deleted in another window', change: null, says: 'This patient is no longer here' },
]) {
  test(`the record of a patient who was ${is} closes at the next change`, async ({
    page,
    signIn,
    control,
  }) => {
    await signIn('clinician')
    await page.goto('/patients/1?tab=files')
    await page.getByRole('button', { name: 'Add allergy' }).click()
    await dialog(page).getByRole('textbox', { name: 'Substance' }).fill('Nuts')
    await dialog(page).getByRole('textbox', { name: 'Reaction' }).fill('Hives')
    await control({ set: { path: 'patients/1', value: change } })
    // Saves, unless the page has noticed by itself: then the dialog is gone.
    await page.keyboard.press('Enter')
    // Either way the typed words must come back in this dialog, whether the save was refused or
    // the page closed the record first.
    const unsaved = dialog(page).filter({ hasText: "These words couldn't be saved" })
    await expect(unsaved).toContainText('Nuts')
    await unsaved.getByRole('button', { name: 'Close' }).click()
    await expect(page.getByRole('main')).toContainText(says)
    // Nothing of the patient may stay on screen behind the message.
    await expect(page.getByText('Helen')).toBeHidden()
  })
}

test('a change is told as done although its answer was lost, or as open when nobody can tell', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/patients/4?tab=patient-data')
  // The star stands for the patient's number. The change itself is made, so the page has to find
  // out for itself that the teammate was added.
  await control({ rule: { on: 'POST /api/patients/*/care-team', lose: true } })
  await page.getByRole('combobox', { name: 'Teammate' }).click()
  await page.getByRole('option', { name: 'Samuel Okafor' }).click()
  await page.getByRole('button', { name: 'Add to care team' }).click()
  await expect(page.getByText('Samuel Okafor was added to the care team.')).toBeVisible()

  // Set after the first message has appeared, so that each lost answer belongs to one change.
  await control({ rule: { on: 'DELETE /api/patients/*/care-team/*', lose: true } })
  await page.getByRole('button', { name: 'Remove Samuel Okafor from the care team' }).click()
  await dialog(page).getByRole('button', { name: 'Remove Samuel Okafor' }).click()
  await expect(page.getByText('Samuel Okafor was removed from the care team.')).toBeVisible()

  await page.goto('/settings/referrals')
  // Here the page can't tell whether the invitation went out, and must say so instead of claiming
  // success or failure.
  await control({ rule: { on: 'POST /api/referrals/invitations', lose: true } })
  await page.getByRole('textbox').last().fill('colleague@clinic.example')
  await page.getByRole('textbox').last().press('Enter')
  await expect(page.getByText('We got no answer, so this may have been done already.')).toBeVisible()
})
