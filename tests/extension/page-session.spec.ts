import type { BrowserContext, Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function startSession(page: Page) {
  await page.goto('/visits/102/session')
  await press(page, 'Start session')
  await page.getByText('Recording…').waitFor()
}

test('the extension shows what becomes of the session on a page, and the session goes on without it', async ({
  page,
  context,
  signIn,
  extension,
}) => {
  const title = () => extension.worker.evaluate(() => chrome.action.getTitle({}))
  await signIn('owner')
  await startSession(page)
  await expect.poll(title).toBe('Halvend is recording your session')
  await press(page, 'Pause')
  await expect.poll(title).toBe('Your Halvend session is paused')
  await press(page, 'Resume')
  await context.setOffline(true)
  await expect.poll(title).toBe('Connection lost')
  await context.setOffline(false)
  await expect.poll(title).toBe('Halvend is recording your session')

  // An extension that was loaded by command does not come back from this.
  await extension.worker.evaluate(() => chrome.runtime.reload()).catch(() => {})
  await press(page, 'Pause')
  await press(page, 'Resume')
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('an end that is asked for in the popup without a network ends nothing, also when it is back', async ({
  page,
  context,
  signIn,
  extension,
}) => {
  await signIn('owner')
  await startSession(page)
  const popup = await extension.openPopup()
  await context.setOffline(true)
  const answer = await popup.evaluate(() => chrome.runtime.sendMessage({ type: 'end-session' }))
  expect(answer).toEqual({ ok: false })
  await expect(page.getByText("We couldn't end the session.")).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('a role that records no sessions is offered none, and a start from before that was known says why', async ({
  page,
  signIn,
  control,
  extension,
  openCall,
}) => {
  const becomes = (role: string) => control({ set: { path: 'team_members/4', value: { role } } })
  await signIn('clinician')
  await page.goto('/')
  await extension.waitForApp()
  const popup = await extension.openPopup()
  const call = await openCall('https://zoom.us/j/123456789')
  const tabId = await extension.tabIdOf(call)
  const icon = () =>
    extension.worker.evaluate(async (id) => {
      const opened = await chrome.action.getPopup({ tabId: id })
      return `${await chrome.action.getBadgeText({})} ${opened ? 'popup' : 'start'}`
    }, tabId)
  await expect.poll(icon).toBe('▶ start')

  await becomes('it_admin')
  await press(popup, 'Start instant session')
  await popup.getByRole('menuitem', { name: 'Dictation' }).click()
  await expect(popup.getByRole('heading', { name: "Your role doesn't record sessions" })).toBeVisible()
  await expect.poll(icon).toBe(' popup')

  // Without a page nobody knows who the clinician is.
  await page.goto('about:blank')
  const opened = page.context().waitForEvent('page')
  await extension.clickToolbarButton(call)
  const app = await opened
  await expect(app.getByText("Your role doesn't record sessions")).toBeVisible()
  await expect.poll(icon).toBe(' popup')
  await becomes('clinician')
  await app.reload()
  await expect.poll(icon).toBe('▶ start')
})

test('whoever opens the application from a call is offered a session, however long the sign-in takes, and asked about one that runs elsewhere', async ({
  context,
  extension,
  openCall,
}) => {
  const call = await openCall('https://zoom.us/j/123456789')
  const opened = context.waitForEvent('page')
  await extension.clickToolbarButton(call)
  const page = await opened
  // What the extension held for the page is gone by now.
  await extension.stopWorker()
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await press(page, 'Sign in')
  const offer = page.getByRole('alert').filter({ hasText: 'Call started' })
  await expect(offer).toBeVisible()
  expect(new URL(page.url()).search).toBe('')

  const other = await page.context().newPage()
  await startSession(other)
  await page.bringToFront()
  await offer.getByRole('button', { name: 'Start session' }).click()
  await press(page, 'Keep current session')
  await expect(other.getByText('Recording…')).toBeVisible()
})

/** A start that the pages to come remind of at once, also when a busy machine takes minutes to open them. */
async function soon(context: BrowserContext) {
  await context.addInitScript(() => {
    const state = { preSessionLeadMinutes: 5 }
    localStorage.setItem('notification-storage', JSON.stringify({ state, version: 0 }))
  })
  return new Date(Date.now() + 290_000).toISOString()
}

test('a meeting is joined from the reminder in the popup, whichever page reminded of it', async ({
  page,
  context,
  signIn,
  control,
  extension,
}) => {
  const start_at = await soon(context)
  await control({ set: { path: 'calendar_events/event-telehealth', value: { start_at } } })
  await signIn('owner')
  await page.goto('/patients')
  const second = await context.newPage()
  await second.goto('/patients')
  const reminder = second.getByRole('alert').filter({ hasText: 'Rosa Delgado' })
  await expect(reminder).toBeVisible()

  const popup = await extension.openPopup()
  await popup.getByRole('button', { name: 'Join' }).click()
  const openTabs = () =>
    extension.worker.evaluate(async () => (await chrome.tabs.query({})).map(({ url }) => url))
  await expect.poll(openTabs).toContain('https://meet.example/rosa-delgado')
})

test('the next session leaves the icon with the clinician who signs out', async ({
  page,
  context,
  signIn,
  control,
  extension,
}) => {
  const title = () => extension.worker.evaluate(() => chrome.action.getTitle({}))
  const start_date = await soon(context)
  await control({ set: { path: 'visits/101', value: { name: 'Knee check', start_date, status: 'pending' } } })
  await signIn('owner')
  const popup = await extension.openPopup()
  const ask = () => popup.evaluate(() => chrome.runtime.sendMessage({ type: 'popup-state', tabId: null }))
  // A page that does not know of the extension yet reminds of the session by itself.
  await page.route('**/visits/upcoming-appointments*', async (route) => {
    await expect.poll(ask).toMatchObject({ appConnected: true })
    await route.continue()
  })
  await page.goto('/patients')
  await expect.poll(title).toMatch(/^Start(s in|ing)/)
  await page.getByRole('button', { name: 'Olivia Reyes' }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await expect.poll(title).toBe('Halvend')
})
