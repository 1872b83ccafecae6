/*
 * Takes a newcomer through registration by form, by Google and by team invitation, and compares
 * the logged requests with what should have been sent. The agreements travel apart from the
 * account: the registration tells nothing of the BAA, which goes with the request that opens the
 * session. Tests that need a failure or a special setting arrange it through `control` before they
 * open the form, and `signUp` then fills and submits it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const NEWCOMER = 'robin.marlow@new.example'

/**
 * Fills the fields first, which waits for the form. That matters because `all()` takes the
 * checkboxes present at that moment and does not wait for them. `check` leaves a ticked box
 * ticked, so the state of the boxes beforehand makes no difference.
 */
async function signUp(page: Page, email = NEWCOMER) {
  await page.getByLabel('Name').fill('Robin Marlow')
  await page.getByLabel('Email').fill(email)
  await page.getByLabel(/^Password/).fill('Fresh-pass-1')
  await page.getByLabel('Company').fill('Marlow Practice')
  for (const box of await page.getByRole('checkbox').all()) await box.check()
  await createAccount(page)
}

/**
 * Kept apart from `signUp` so that a test can submit an empty form, or submit a filled one again
 * without touching it.
 */
const createAccount = (page: Page) => page.getByRole('button', { name: 'Create account' }).click()

/** What the account service was told: nothing about the agreement with Halvend. */
const REGISTRATION_SENT = {
  fullName: 'Robin Marlow',
  email: NEWCOMER,
  password: 'Fresh-pass-1',
  password_confirmation: 'Fresh-pass-1',
  company: 'Marlow Practice',
  referral: '',
  captchaToken: expect.any(String),
  captchaType: 'invisible',
  termsAndConditionsAccepted: true,
  utmSource: null,
  utmMedium: null,
  utmCampaign: null,
  gclid: null,
  fbclid: null,
  deferActivation: true,
}

/** What the backend was told when it opened a session. */
const CONSENT_SENT = {
  baa_accepted: true,
  baa_company_name: 'Marlow Practice',
  terms_accepted: true,
}

test('a new account opens with the mailed link, and with what its owner agreed to', async ({
  page,
  control,
  log,
}) => {
  // With this setting the registration ends at the inbox page instead of opening a session, so the
  // consent has to be kept until the link is followed.
  await control({ set: { path: 'settings', value: { sign_up_needs_confirmation: true } } })
  await page.goto('/register')
  await signUp(page)
  await expect(page.getByRole('heading', { name: 'Check your inbox' })).toBeVisible()
  const [registered] = await log('kind=request&on=POST /api/auth/register')
  // `toEqual` also fails on a field too many, so a consent field that found its way into the
  // registration would be noticed.
  expect(registered?.['body']).toEqual(REGISTRATION_SENT)

  // Somebody else signs in on the same computer first: the agreement is not theirs.
  await page.goto('/login')
  await page.getByLabel('Email', { exact: true }).first().fill('solo@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await expect(page).toHaveURL(/\/$/)

  const [mail] = await log('kind=mail')
  // `String` gives the bare address whether the log holds a text or a list with one link. A list
  // of two would be joined by a comma and lead nowhere.
  await page.goto(String(mail?.['links']))
  await page.getByRole('button', { name: /^Continue as / }).click()
  await expect(page).toHaveURL(/\/$/)
  const opened = await log('kind=request&on=POST /api/auth/sorvanta/session')
  // Order and number count here. The first session is that of the other person and carries no
  // consent; the second is the newcomer's and carries what was ticked before the detour.
  expect(opened.map(({ body }) => body)).toEqual([
    expect.objectContaining({ baa_accepted: false, baa_company_name: null, terms_accepted: false }),
    expect.objectContaining(CONSENT_SENT),
  ])
})

test('an account that was made opens also when the answer was lost', async ({ page, control, log }) => {
  // The account is made, but the page does not hear of it. It has to get from there to an open
  // session without a second registration by the user, and with the consent intact.
  await control({ rule: { on: 'POST /api/auth/register', lose: true } })
  await page.goto('/register')
  await signUp(page)
  await expect(page.getByRole('button', { name: 'Robin Marlow' })).toBeVisible()
  const [opened] = await log('kind=request&on=POST /api/auth/sorvanta/session')
  expect(opened?.['body']).toMatchObject(CONSENT_SENT)
})

test('a form with mistakes leads to the first of them, also when the service finds it', async ({ page }) => {
  await page.goto('/register')
  // The form is still empty, so the focus must go to the first field while messages appear further
  // down as well.
  await createAccount(page)
  await expect(page.getByLabel('Name')).toBeFocused()
  await expect(page.getByText('Name is required.')).toBeVisible()
  await expect(page.getByText('Accept the Business Associate Agreement to continue.')).toBeVisible()

  // This address is taken, which the form cannot know before it asks. The service's refusal must
  // lead to its field just as a local mistake does.
  await signUp(page, 'owner@demo.example')
  await expect(page.getByText('This address has an account already.')).toBeVisible()
  await expect(page.getByLabel('Email')).toBeFocused()
})

test('a refused security check is repeated once, and then said', async ({ page, control }) => {
  const refusal = { on: 'POST /api/auth/register', code: 'Invalid_turnstile_token_exception' }
  // Three refusals cover one submission and a half. The first click uses up two, the attempt and
  // its single repeat, and the message appears. The second click meets the third refusal, and its
  // repeat gets through.
  await control({ rule: { ...refusal, times: 3 } })
  await page.goto('/register')
  await signUp(page)
  await expect(page.getByText(/Your account wasn't created because the security check/)).toBeVisible()
  await createAccount(page)
  await expect(page).toHaveURL(/\/$/)
})

test('without the security check no account is made, and the page says so', async ({ page, control }) => {
  // Stands before the page is opened, because the script has to fail from the first load.
  await control({ rule: { on: 'GET /stand-ins/turnstile.js', status: 0, times: 0 } })
  await page.goto('/register')
  await signUp(page)
  await expect(page.getByText(/The security check couldn't load/)).toBeVisible()
})

test('signing up with Google asks for the agreements first', async ({ page, log }) => {
  await page.goto('/register')
  await page.getByRole('button', { name: /^Continue with Google/ }).click()
  const dialog = page.getByRole('dialog', { name: 'Accept two agreements to sign up with Google' })
  // Clicked with the boxes still empty, which must bring up the message and not lead on to Google.
  // Once both are ticked, the button goes by another name.
  await dialog.getByRole('button', { name: /^Continue with Google/ }).click()
  await expect(dialog.getByText('Accept the Business Associate Agreement to continue.')).toBeVisible()

  for (const box of await dialog.getByRole('checkbox').all()) await box.check()
  await dialog.getByRole('button', { name: 'Sign up with Google' }).click()
  await page.getByRole('button', { name: /^New Person/ }).press('Enter')
  await expect(page).toHaveURL(/\/$/)
  const [opened] = await log('kind=request&on=POST /api/auth/sorvanta/session')
  // Keys written after the spread win, so the company name from the shared consent is replaced by
  // `null`. The form with its company field was not filled in on this way.
  expect(opened?.['body']).toMatchObject({ ...CONSENT_SENT, baa_company_name: null, login_method: 'google' })
})

test('an invitation leads through the sign-in to the team', async ({ page, signIn }) => {
  await page.goto('/team-invitations/accept/?token=42')
  await page.getByRole('link', { name: 'Create your account' }).click()
  // The address comes from the invitation and is locked, so that the account is made for the
  // person who was invited.
  await expect(page.getByLabel('Email')).toHaveValue('invited@demo.example')
  await expect(page.getByLabel('Email')).toHaveJSProperty('readOnly', true)

  await signIn('solo')
  await page.goto('/')
  await expect(page.getByText(/^Good morning/)).toBeVisible()
  await page.goto('/team-invitations/accept/?token=42')
  await expect(page.getByText("You're signed in as solo@demo.example.")).toBeVisible()
  await page.getByRole('button', { name: 'Sign out and switch accounts' }).click()
  await page
    .getByRole('dialog', { name: 'Sign out of Halvend?' })
    .getByRole('button', { name: 'Yes' })
    .click()
  // No address is opened in between. The invitation has to outlast the sign-out and the new
  // sign-in by itself, and appear again afterwards.
  await page.getByLabel('Email', { exact: true }).first().fill('invited@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()

  await expect(page.getByRole('heading', { name: /invited you to join Riverside Clinic/ })).toBeVisible()
  await page.getByRole('button', { name: 'Join Riverside Clinic' }).click()
  await expect(page.getByText('You joined Riverside Clinic')).toBeVisible()
  await expect(page).toHaveURL(/\/$/)

  // The same link a second time: joining has used it up, and the page must say so instead of
  // offering the team again.
  await page.goto('/team-invitations/accept/?token=42')
  await expect(page.getByRole('heading', { name: 'This invitation was already used' })).toBeVisible()
})

test('nobody makes an account for an invitation that has ended', async ({ page }) => {
  await page.goto('/team-invitations/accept/?token=invite-expired')
  await expect(page.getByRole('heading', { name: 'This invitation expired' })).toBeVisible()
  // The heading is awaited first, because an empty page has no such link either.
  await expect(page.getByRole('link', { name: 'Create your account' })).toHaveCount(0)
})
