import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'
import { watchRecording } from './watch-recording.ts'

// A clinic is joined or closes, a role is lost or an agreement runs out, while a session is recorded.

/** Begins a session. Gives its number, and how many lines were heard. */
async function record(page: Page) {
  const { lines } = await watchRecording(page)
  await page.goto('/')
  await page.getByRole('button', { name: 'Start session' }).first().click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await expect(page).toHaveURL(/\/visits\/\d+\/session$/)
  await expect.poll(() => lines().length).toBeGreaterThan(2)
  return { visitId: Number(/\d+/.exec(new URL(page.url()).pathname)?.[0]), lines }
}

/** Somebody comes back to the window, which hears what has changed for them. */
const lookAgain = (page: Page) => page.evaluate(() => dispatchEvent(new Event('visibilitychange')))

/** What removes a clinician: from now on they are in a workspace that knows nothing of the clinic's records. */
async function removal(page: Page) {
  const answer = await page.request.get('/__local/state/users/6')
  const { team_id }: { team_id: number } = await answer.json()
  return [{ set: { path: 'team_members/4', value: null } }, { set: { path: 'users/4', value: { team_id } } }]
}

async function endSession(page: Page) {
  await page.getByRole('button', { name: 'End session' }).click()
  await page.getByRole('button', { name: 'End and save' }).click()
}

async function storedVisit(page: Page, visitId: number) {
  const answer = await page.request.get(`/__local/state/visits/${visitId}`)
  const { status, transcription }: { status: string; transcription: { text: string }[] } = await answer.json()
  return { status, lines: transcription.map(({ text }) => text) }
}

test.beforeEach(({ control }) =>
  control({ set: { path: 'settings', value: { timings: { 'spoken-word': 20 } } } }),
)

test('whoever joins a clinic by the mailed link first ends the session of the other window, and loses no word', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('invited')
  const { visitId, lines } = await record(page)

  const mailed = await context.newPage()
  await mailed.goto('/team-invitations/accept/?token=42')
  await mailed.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  await mailed.getByRole('button', { name: 'Save & join' }).click()
  await expect(mailed.getByText('You joined Riverside Clinic')).toBeVisible()

  expect(await storedVisit(page, visitId)).toEqual({
    status: 'completed',
    lines: lines().map(({ text }) => text),
  })
  await expect(page.getByText('This session is no longer here')).toBeVisible()
})

test('a member who opens another invitation to the same clinic learns that there is nothing to do', async ({
  page,
  signIn,
  control,
}) => {
  await control({ set: { path: 'team_invitations/1', value: { email: 'clinician@demo.example' } } })
  await signIn('clinician')
  await page.goto('/')
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  await page.goto('/team-invitations/accept/?token=42')
  await expect(page.getByText("You're already in Riverside Clinic.")).toBeVisible()
  await page.getByRole('link', { name: 'Go to Halvend' }).click()
  await expect(page).toHaveURL(/\/$/)
})

test('"Join", pressed in two windows, joins once', async ({ page, context, signIn, control, log }) => {
  await signIn('invited')
  await page.goto('/')
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  const other = await context.newPage()
  await control({ rule: { on: 'POST /api/team-invitations/accept', hold: true, times: 2 } })
  for (const window of [page, other]) {
    await window.goto('/team-invitations/accept/?token=42')
    await window.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  }
  await expect.poll(() => log('on=POST /api/team-invitations/accept')).toHaveLength(2)
  await control({ release: {} })
  for (const window of [page, other]) await expect(window).toHaveURL(/\/$/)
})

test('an invitation that was withdrawn ends no session', async ({ page, context, signIn, control }) => {
  await signIn('invited')
  const { visitId } = await record(page)
  const other = await context.newPage()
  await other.goto('/patients')
  const join = other.getByRole('button', { name: 'Join Riverside Clinic' })
  await expect(join).toBeVisible()
  await control({ set: { path: 'team_invitations/1', value: { state: 'revoked' } } })
  await join.click()
  await other.getByRole('dialog').getByRole('button', { name: 'Join Riverside Clinic' }).click()
  await expect(other.getByText('This invitation was canceled')).toBeVisible()
  await expect(join).toBeHidden()
  expect((await storedVisit(page, visitId)).status).toBe('in_progress')
})

test("a clinic's agreement that runs out lets the session be finished and written up, and no other one begin", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('clinician')
  const { visitId } = await record(page)
  await control({ set: { path: 'users/4', value: { baa_covered: false } } })
  const heard = page.waitForResponse(/\/api\/me$/)
  await lookAgain(page)
  await heard

  await page.getByRole('link', { name: 'Patients' }).click()
  await expect(page.getByRole('heading', { level: 1, name: 'Patients' })).toBeVisible()
  await page.reload()
  await page.getByRole('link', { name: 'Back to your last session' }).click()
  await expect(page).toHaveURL(new RegExp(`/visits/${visitId}/session$`))
  await page.reload()
  await page.getByRole('button', { name: 'Resume', exact: true }).click()
  await endSession(page)
  await expect(page.getByRole('heading', { name: 'Reason for visit' })).toBeVisible()
  await expect(page).toHaveURL(new RegExp(`/visits/${visitId}$`))
  await page.getByRole('button', { name: 'Resume recording' }).click()
  await expect(page.getByText('The next session can start once')).toBeVisible()

  await page.getByRole('link', { name: 'Patients' }).click()
  await expect(page).toHaveURL(/\/access-restricted$/)
})

test('newer terms and agreements wait until the session has ended, also over a reload', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('solo')
  await record(page)
  await control({
    set: { path: 'users/6', value: { accepted_current_terms: false, baa_covered: false } },
  })
  const heard = page.waitForResponse(/\/api\/me$/)
  await lookAgain(page)
  await heard
  await page.getByRole('link', { name: 'Patients' }).click()
  await page.reload()
  await page.getByRole('button', { name: 'Return to active recording session' }).click()
  await page.getByRole('button', { name: 'Resume', exact: true }).click()
  await endSession(page)
  const dialog = page.getByRole('dialog', { name: 'Accept the Business Associate Agreement' })
  await dialog.getByRole('checkbox').click()
  await dialog.getByRole('button', { name: 'Accept' }).click()
  await expect(page.getByRole('dialog', { name: 'Updated Terms and Privacy Policy' })).toBeVisible()
})

test("a session ends with its clinician's right to record, and nothing starts another one", async ({
  page,
  signIn,
  control,
}) => {
  await signIn('clinician')
  const { lines } = await record(page)
  await control({ set: { path: 'team_members/4', value: { role: 'it_admin' } } })
  await lookAgain(page)

  // Nothing more is saved, but nothing is lost either.
  const words = page.getByRole('dialog', { name: "These words couldn't be saved" })
  await expect(words).toBeVisible()
  await expect(words).toContainText(lines().at(-1)?.text ?? 'what was said last')
  await words.getByRole('button', { name: 'Close' }).click()
  await expect(page).toHaveURL(/\/settings\/profile$/)
  await expect(page.getByRole('button', { name: /Start|Resume|Recording|Paused/ })).toHaveCount(0)
})

test('whoever leaves the clinic while they record without a connection hears of it once they are back', async ({
  page,
  context,
  signIn,
  control,
}) => {
  await signIn('clinician')
  await record(page)
  await context.setOffline(true)
  await expect(page.getByText('Connection lost').first()).toBeVisible()
  await control(...(await removal(page)))
  await context.setOffline(false)
  await expect(page.getByText('you no longer have access to it')).toBeVisible()
})

for (const { what, write, change } of [
  {
    what: 'the memory of a patient goes with the clinic',
    write: async (page: Page) => {
      await page.goto('/patients/4?tab=patient-data')
      await page.getByRole('button', { name: 'Write it yourself' }).click()
      await page.getByRole('textbox', { name: 'Patient memory' }).fill('Likes tea')
    },
    change: removal,
  },
  {
    what: 'a new patient goes with the role',
    write: async (page: Page) => {
      await page.goto('/patients')
      await page.getByRole('button', { name: 'New patient' }).click()
      await page.getByRole('textbox', { name: 'First name' }).fill('Jonathan')
    },
    change: () => [{ set: { path: 'team_members/4', value: { role: 'it_admin' } } }],
  },
])
  test(`whoever loses access while they write hears of it: ${what}`, async ({ page, signIn, control }) => {
    await signIn('clinician')
    await write(page)
    await control(...(await change(page)))
    await lookAgain(page)
    await expect(page.getByText('Your access changed before you saved what you were typing')).toBeVisible()
    await expect(page.getByRole('textbox', { name: /Patient memory|First name/ })).toHaveCount(0)
  })

test('whoever may see fewer patients goes on writing what has nothing to do with them', async ({
  page,
  signIn,
  control,
}) => {
  const letClinicians = (clinicians_see_every_patient: boolean) => ({
    set: { path: 'teams/1', value: { clinicians_see_every_patient } },
  })
  await control(letClinicians(true), { set: { path: 'note_templates/21', value: { user_id: 4 } } })
  await signIn('clinician')
  await page.goto('/note-templates/21/edit')
  const name = page.getByRole('textbox', { name: 'Template name' })
  await name.fill('Weekly review')

  await control(letClinicians(false))
  const readAnew = page.waitForResponse(/\/api\/note-templates\/21$/)
  await lookAgain(page)
  await readAnew
  await expect(name).toHaveValue('Weekly review')
})

test('whoever founds a clinic in one window keeps what they type in another', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('solo')
  await page.goto('/patients/1004?tab=patient-data')
  await page.getByRole('button', { name: 'Write it yourself' }).click()
  const memory = page.getByRole('textbox', { name: 'Patient memory' })
  await memory.fill('Likes tea')

  const founding = await context.newPage()
  await founding.goto('/team/new')
  await founding.getByRole('textbox', { name: 'Team name' }).fill('Riverside')
  await founding.getByRole('button', { name: 'Continue to sign the BAA' }).click()
  await founding.getByRole('checkbox').click()
  const readAnew = page.waitForResponse(/\/api\/patients\/1004$/)
  await founding.getByRole('button', { name: 'Start team' }).click()
  await readAnew
  await expect(memory).toHaveValue('Likes tea')
})

test('an administrator who loses the role while writing a template of the clinic keeps the words', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('admin')
  await page.goto('/note-templates/12/edit')
  await page.getByRole('textbox', { name: 'Description' }).fill('An hour of work')
  await control({ set: { path: 'team_members/3', value: { role: 'clinician' } } })
  await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByText('You can no longer change this organization template')).toBeVisible()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Template saved')).toBeVisible()
  await expect(page.getByText('An hour of work')).toBeVisible()
})
