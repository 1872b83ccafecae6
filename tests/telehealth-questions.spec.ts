/*
 * Checks in real browser windows that a telehealth session asks its questions where the clinician
 * can see them. Both tests start a session on the app's page, answer the browser's own prompts
 * through `hand`, and then ask `hand` which window is in front. The meeting is a second tab of the
 * same context, so the tests bring the app forward themselves where they have to act in it.
 * `control` steers the server in the second test.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { letPatientHum } from './call-sound.ts'
import { expect, test } from './real-window.ts'

// The window has one keyboard.
test.describe.configure({ mode: 'default' })

/**
 * A dialog may repeat a name that the page behind it uses; `click` refuses several matches, so the
 * last one in the document is taken.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click()

const MEETING = 'https://meet.example/room'
const openMeeting = (context: BrowserContext) => letPatientHum(context, 'https://meet.example/**')

/** Runs in the page before its own code. The test runner tells each page that it is always looked at. */
const REMINDED_EARLY_BEHIND_MEETING = `
  localStorage.setItem('notification-storage', '{"state":{"preSessionLeadMinutes":5},"version":0}')
  document.hasFocus = () => false
  const tell = ServiceWorker.prototype.postMessage
  ServiceWorker.prototype.postMessage = function (notice, ...more) {
    document.documentElement.dataset.notice = notice.body
    tell.call(this, notice, ...more)
  }`

test('whatever a first telehealth session still lacks is asked for in front of the call', async ({
  page,
  context,
  signIn,
  hand,
}) => {
  await openMeeting(context)
  const call = await context.newPage()
  await call.goto(MEETING)
  // The meeting was opened last and lies in front, so the app has to be brought forward first.
  await page.bringToFront()
  await signIn('owner')
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
  // Sharing without sound is turned down, and only the second attempt gets as far as the
  // microphone.
  await hand.shareTab({ withSound: false })
  await expect(page.getByRole('alert')).toContainText('without its audio')
  await press(page, 'Try again')
  await hand.shareTab()
  await hand.allowMicrophone()
  await expect(page.getByText('Recording…')).toBeVisible()
  await hand.expectInFront('Halvend')
})

test('whoever joins a meeting hears that its session waits for them or has failed, and is back there once it records', async ({
  page,
  context,
  signIn,
  control,
  hand,
}) => {
  await context.grantPermissions(['microphone', 'notifications'])
  await openMeeting(context)
  // The visit starts in four minutes, within the lead of five that the script above stores, so its
  // reminder is due at once.
  const soon = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()
  const plan = { start_at: soon(4), end_at: soon(34), meet_url: MEETING }
  await control({ set: { path: 'calendar_events/event-telehealth', value: plan } })
  await page.addInitScript(REMINDED_EARLY_BEHIND_MEETING)
  await signIn('owner')
  await page.goto('/patients')
  // The notice passes through the service worker, which has to be active first. The empty `then`
  // keeps the registration from being the result.
  await page.evaluate('navigator.serviceWorker.ready.then(() => {})')
  const reminder = page.getByRole('alert').filter({ hasText: 'Rosa Delgado' })
  await reminder.getByRole('button', { name: 'Join & start' }).click()
  await hand.expectInFront('Video call')
  const notice = page.locator('html')
  await expect(notice).toHaveAttribute('data-notice', 'How should we record the patient?')

  await page.bringToFront()
  // This refusal stays in force until the release below, so the session cannot start in between.
  await control({ rule: { on: 'PUT /api/visits/*', status: 500, times: 0 } })
  await hand.shareTab()
  await hand.expectInFront('Video call')
  await expect(notice).toHaveAttribute('data-notice', "We couldn't start the session")

  await page.bringToFront()
  await control({ release: {} })
  await press(page, 'Start session')
  await hand.shareTab()
  await expect(page.getByText('Recording…')).toBeVisible()
  await hand.expectInFront('Video call')
})
