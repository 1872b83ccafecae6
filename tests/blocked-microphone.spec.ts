/*
 * Checks what a clinician sees when the microphone is refused before a session, after joining a
 * meeting, and in the middle of a recording. The launch options turn permission prompts into
 * refusals, so the tests decide through the context's permissions when the microphone may be used.
 * Once the notice is seen, each test grants the permission and expects the recording to run.
 */
import { findOrInstallChromium } from '../scripts/chromium.ts'
import { expect, test } from './fixtures.ts'

// One browser of its own kind is enough.
test.describe.configure({ mode: 'default' })
// A browser in which nobody answers the question for the microphone with yes.
test.use({
  launchOptions: {
    executablePath: findOrInstallChromium(),
    args: [
      '--use-fake-device-for-media-stream',
      '--deny-permission-prompts',
      '--auto-select-tab-capture-source-by-title=meet.example',
    ],
  },
})

test('a blocked microphone is explained, and the session starts once it is allowed', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits/102/session')
  await page.getByRole('button', { name: 'Start session' }).click()
  const notice = page.getByRole('alert', { name: 'Microphone access is blocked' })
  await expect(notice).toContainText("Your session hasn't started")
  await expect(page.getByText('Recording…')).toBeHidden()

  // Nothing is pressed after this: the waiting session has to notice the permission and start by
  // itself.
  await context.grantPermissions(['microphone'])
  await expect(page.getByText('Recording…')).toBeVisible()
  await expect(notice).toBeHidden()
})

test('a clinician who has joined the meeting hears that the microphone is blocked', async ({
  page,
  context,
  signIn,
}) => {
  await context.route('https://meet.example/**', (route) => route.fulfill({ body: 'The meeting' }))
  // The browser shares the tab that has this title at the moment of the question.
  await (await context.newPage()).goto('https://meet.example/')
  await signIn('owner')
  await page.goto('/')
  await page.getByRole('button', { name: /^Join & start/ }).click()
  const card = page.getByRole('alert').filter({ hasText: "We couldn't start the session" })
  await expect(card).toContainText('Telehealth with Rosa Delgado')
  await expect(page.getByRole('alert', { name: 'Microphone access is blocked' })).toBeVisible()

  await context.grantPermissions(['microphone'])
  // Here the permission alone is not relied on: the session is started from the card, which must
  // then go away.
  await card.getByRole('button', { name: 'Start session' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  await expect(card).toBeHidden()
})

test('a microphone that is taken away stops the recording, and brings it back once it is allowed', async ({
  page,
  context,
  signIn,
}) => {
  await context.grantPermissions(['microphone'])
  await signIn('owner')
  await page.goto('/visits/102/session')
  await page.getByRole('button', { name: 'Start session' }).click()
  // Matches 00:00:02 to 00:00:59, so the recording has demonstrably run before the permission is
  // taken away.
  await expect(page.getByText(/^00:00:(0[2-9]|[1-5]\d)$/)).toBeVisible()

  await context.clearPermissions()
  const alert = page.getByRole('alertdialog')
  // Resuming without the permission must fail. The locator has no name in it, so it still finds
  // the dialog when its name changes to the explanation.
  await alert.getByRole('button', { name: 'Resume' }).click()
  await expect(alert).toHaveAccessibleName('Microphone access is blocked')
  await alert.getByRole('button', { name: 'Got it' }).click()
  await expect(page.getByRole('alert', { name: 'Microphone access is blocked' })).toBeVisible()

  await context.grantPermissions(['microphone'])
  await expect(page.getByText('Recording…')).toBeVisible()
})
