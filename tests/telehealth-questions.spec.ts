import type { BrowserContext, Page } from '@playwright/test'
import { letPatientHum } from './call-sound.ts'
import { expect, test } from './real-window.ts'

// The window has one keyboard.
test.describe.configure({ mode: 'default' })

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click()

const MEETING = 'https://meet.example/room'
const openMeeting = (context: BrowserContext) => letPatientHum(context, 'https://meet.example/**')

/** Runs in the page, which the test runner tells that it is always looked at. */
function look(visibility: DocumentVisibilityState) {
  Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}

/** Runs in the page before its own code. */
function remindEarly() {
  const state = { preSessionLeadMinutes: 5 }
  localStorage.setItem('notification-storage', JSON.stringify({ state, version: 0 }))
}

test('whatever a first telehealth session still lacks is asked for in front of the call', async ({
  page,
  context,
  signIn,
  hand,
}) => {
  await openMeeting(context)
  const call = await context.newPage()
  await call.goto(MEETING)
  await page.bringToFront()
  await signIn('owner')
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
  await hand.shareTab({ withSound: false })
  await expect(page.getByRole('alert')).toContainText('without its audio')
  await press(page, 'Try again')
  await hand.shareTab()
  await hand.allowMicrophone()
  await expect(page.getByText('Recording…')).toBeVisible()
  await hand.expectInFront('Halvend')
})

test('whoever joins a meeting hears that its session waits for them, and is back there once it records', async ({
  page,
  context,
  signIn,
  control,
  hand,
}) => {
  await context.grantPermissions(['microphone'])
  await openMeeting(context)
  const soon = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()
  const plan = { start_at: soon(4), end_at: soon(34), meet_url: MEETING }
  await control({ set: { path: 'calendar_events/event-telehealth', value: plan } })
  await page.addInitScript(remindEarly)
  await signIn('owner')
  await page.goto('/patients')
  const reminder = page.getByRole('alert').filter({ hasText: 'Rosa Delgado' })
  await reminder.getByRole('button', { name: 'Join & start' }).click()
  await hand.expectInFront('Video call')
  await page.evaluate(look, 'hidden' as const)
  await expect(page).toHaveTitle('Not recording')

  await page.bringToFront()
  await page.evaluate(look, 'visible' as const)
  await hand.shareTab()
  await expect(page.getByText('Recording…')).toBeVisible()
  await hand.expectInFront('Video call')
})
