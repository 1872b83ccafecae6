/*
 * Drives the calendar, and the home and trash pages where they touch it, through a browser against
 * services that the tests steer. Services and page start at the same fixed moment, so dates,
 * headings and what counts as past are known beforehand. The control fixture changes stored
 * records or makes requests fail, hang or lose their answer, and the page is then expected to
 * catch up or to keep what was typed. Locators are looked up afresh at each use, so one often
 * follows a session through renaming, moving and returning.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'

/** A Wednesday at ten, for the services and for the page. */
const NOW = new Date(2031, 4, 7, 10)

test.beforeEach(async ({ page, control, signIn }) => {
  await control({ reset: { at: NOW.toISOString() } })
  // Installed before a test opens the calendar, so that the page reads this time from the start.
  // The clock belongs to the whole browser context: pages opened later share it.
  await page.clock.install({ time: NOW })
  await signIn('owner')
})

/** Clicks the free space of a day. */
async function pickSlot(page: Page, day: string, hour: number) {
  const slots = page.getByRole('button', { name: `New session on ${day}` })
  // The layer stands for the whole day from midnight, so the hour becomes a share of its height:
  // in a layer of 960 pixels, 14 o'clock is at 560.
  const height = await slots.evaluate((layer) => layer.clientHeight)
  await slots.click({ position: { x: 20, y: (height * hour) / 24 } })
}

test('a session is scheduled beside another, renamed, thrown away and brought back', async ({ page }) => {
  await page.goto('/calendar')
  // 10.7 hours are 10:42, and the form is expected to offer the quarter hour, 10:45.
  await pickSlot(page, 'Thursday, May 8', 10.7)
  const form = page.getByRole('dialog', { name: 'Schedule a session' })
  await expect(form.getByRole('button', { name: 'Start time' })).toHaveText('10:45 AM')
  await expect(page.getByLabel('Session title (optional)')).toBeFocused()
  await page.keyboard.type('Wound check')
  await page.keyboard.press('Enter')
  await expect(page.getByText('That time overlaps another scheduled session')).toBeVisible()

  // The title is not typed again. The session can be found as Wound check below only if the form
  // kept it through the refusal and the new time.
  await pickSlot(page, 'Thursday, May 8', 14)
  await expect(form.getByRole('button', { name: 'Start time' })).toHaveText('2:00 PM')
  const patient = form.getByRole('combobox', { name: 'Select patient (optional)' })
  await patient.click()
  await page.keyboard.type('Zora Quill')
  await page.getByRole('option', { name: 'Create patient "Zora Quill"' }).click()
  await page.getByRole('button', { name: 'Save patient' }).click()
  await expect(patient).toHaveText('Zora Quill')
  await form.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Session saved for later')).toBeVisible()

  // Fits the old and the new title, so it still finds the session after the renaming.
  const session = page.getByRole('button', { name: /Wound check/ })
  await session.click()
  await page.getByRole('button', { name: 'Edit', exact: true }).click()
  await page.getByLabel('Session title (optional)').fill('Wound check and stitches')
  await page.keyboard.press('Enter')
  await expect(session).toContainText('and stitches')

  await session.click()
  await page.getByRole('button', { name: 'Move to trash' }).click()
  const question = page.getByRole('dialog', { name: 'Move to trash' })
  await question.getByRole('button', { name: 'Move to trash' }).click()
  await expect(session).toHaveCount(0)
  await page.getByRole('button', { name: 'Undo' }).click()
  await expect(session).toBeVisible()
})

test("no colleague's session stands there, no day that is over opens the form, and Escape leads back to the day or session", async ({
  page,
  control,
}) => {
  const colleagues = { user_id: 3, name: 'Of a colleague' }
  await control({ set: { path: 'visits/101', value: colleagues } })
  await page.goto('/calendar')
  // Waits until sessions are read. Without it the counts of zero below would hold for a calendar
  // that is still empty.
  await expect(page.getByRole('button', { name: /Halvend session/ }).first()).toBeVisible()
  await expect(page.getByRole('button', { name: /Of a colleague/ })).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'New session on Tuesday, May 6' })).toHaveCount(0)

  const thursday = page.getByRole('button', { name: 'New session on Thursday, May 8' })
  await thursday.press('Enter')
  await expect(page.getByLabel('Session title (optional)')).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(thursday).toBeFocused()

  const session = page.getByRole('button', { name: /Halvend session/ }).first()
  await session.press('Enter')
  await expect(session).toHaveAttribute('aria-expanded', 'true')
  // The focus must have left the session first, or its return after Escape would prove nothing.
  await expect(session).not.toBeFocused()
  await page.keyboard.press('Escape')
  await expect(session).toBeFocused()
})

test('a session whose answer was lost stands in the calendar, once', async ({ page, control, log }) => {
  await page.goto('/calendar')
  await pickSlot(page, 'Thursday, May 8', 14)
  await expect(page.getByLabel('Session title (optional)')).toBeFocused()
  await page.keyboard.type('Wound check')
  await control({ rule: { on: 'POST /api/visits', lose: true } })
  await page.keyboard.press('Enter')
  await expect(page.getByText('Session saved for later')).toBeVisible()
  await expect(page.getByRole('button', { name: /Wound check/ })).toHaveCount(1)
  // One request only: the page must find out that the session was saved, not send it a second
  // time.
  expect(await log('on=POST /api/visits')).toHaveLength(1)
})

test('while a session is being saved, nothing pressed in the calendar moves it or takes the place of its form', async ({
  page,
  control,
}) => {
  await page.goto('/calendar')
  await pickSlot(page, 'Thursday, May 8', 14)
  const title = page.getByLabel('Session title (optional)')
  await title.fill('Wound check')
  // The request hangs until the release and then fails with 503, which leaves time to press
  // elsewhere while the form is saving.
  await control({ rule: { on: 'POST /api/visits', hold: true, status: 503 } })
  await title.press('Enter')
  await expect(title).toBeDisabled()

  await pickSlot(page, 'Friday, May 9', 16)
  await page
    .getByRole('button', { name: /Halvend session/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Edit', exact: true }).click()
  await control({ release: {} })
  await expect(page.getByText("We couldn't save the session. Try again")).toBeVisible()
  await expect(title).toHaveValue('Wound check')

  await title.press('Enter')
  // 2:00 PM is the slot picked first. At 4:00 PM the click on Friday would have moved the session.
  await expect(page.getByRole('button', { name: /Wound check.*2:00 PM/ })).toBeVisible()
  await expect(title).toHaveCount(0)
})

test('the address opens the form once, for its patient, and no session begins in the past', async ({
  page,
}) => {
  // Dates stand still at ten while timers go on, so a slow page cannot turn the expected 10:00 AM
  // into a later time.
  await page.clock.setFixedTime(NOW)
  await page.goto('/calendar?schedule=now&patientId=1')
  const form = page.getByRole('dialog', { name: 'Schedule a session' })
  await expect(form.getByRole('button', { name: 'Start time' })).toHaveText('10:00 AM')
  await expect(form.getByRole('combobox', { name: 'Select patient (optional)' })).not.toHaveText(
    'Search patient…',
  )
  // The parameters leave the address once they are used, which is why the reload below opens no
  // form.
  await expect(page).toHaveURL(/\/calendar$/)

  await form.getByLabel('Date').fill('05/06/2031')
  await form.getByRole('button', { name: 'Save' }).click()
  await expect(form.getByText('Date cannot be in the past.')).toBeVisible()

  await page.reload()
  // Comes before the count: a page that has not drawn anything has no form either.
  await expect(page.getByRole('button', { name: 'New session on Thursday, May 8' })).toBeVisible()
  await expect(form).toHaveCount(0)
})

test('an event of Google Calendar is hidden and shown again, and becomes a session', async ({ page }) => {
  await page.goto('/calendar')
  const event = page.getByRole('button', { name: /Supervision with Daniel/ })
  await event.click()
  await page.getByRole('button', { name: 'Hide from my week' }).click()
  await expect(event).toHaveCount(0)
  await page.getByRole('button', { name: 'Undo' }).click()
  await event.click()
  await page.getByRole('button', { name: 'Open session' }).click()
  await expect(page).toHaveURL(/\/visits\/\d+\/session/)

  await page.goto('/calendar')
  // The event and its session carry the same title, so two matches would mean that both are shown.
  await expect(event).toHaveCount(1)
  await expect(event).toContainText('Halvend session')
})

test('an event that was moved in Google Calendar stands at its new time as soon as somebody is back', async ({
  page,
  control,
}) => {
  await page.goto('/calendar')
  const event = page.getByRole('button', { name: /Supervision with Daniel/ })
  await expect(event).toContainText('9:00 AM')
  const moved = {
    start_at: new Date(2031, 4, 9, 14).toISOString(),
    end_at: new Date(2031, 4, 9, 15).toISOString(),
  }
  await control({ set: { path: 'calendar_events/event-overlap-1', value: moved } })
  // Stands for somebody coming back to the window, on which the page is expected to read the
  // events again.
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(event).toContainText('2:00 PM')
})

test('working hours leave the day free, and what was hidden can be shown again on another device', async ({
  page,
  context,
  control,
}) => {
  const hours = {
    start_at: new Date(2031, 4, 8, 8).toISOString(),
    end_at: new Date(2031, 4, 8, 18).toISOString(),
  }
  const event = { title: 'Clinic', user_id: 1, series_id: 'hours', ...hours }
  await control({ set: { path: 'calendar_events/event-day-30', value: event } })
  await page.goto('/calendar')
  const clinic = page.getByRole('button', { name: 'Clinic Google Calendar event' })
  await expect(clinic).toBeVisible()
  // 16 o'clock lies within the event from 8 to 18, so the click opens the form only if the event
  // leaves room at the left edge of the day.
  await pickSlot(page, 'Thursday, May 8', 16)
  await expect(page.getByRole('button', { name: 'Start time' })).toHaveText('4:00 PM')
  await page.keyboard.press('Escape')

  await clinic.click()
  await page.getByRole('button', { name: 'Hide from my week' }).click()
  await expect(clinic).toHaveCount(0)
  await expect(page.getByText('along with every repeat')).toBeVisible()

  const other = await context.newPage()
  await other.goto('/calendar')
  await other.getByRole('button', { name: 'Calendar settings' }).click()
  await other.getByRole('button', { name: 'Show Clinic again' }).click()
  await expect(other.getByRole('button', { name: 'Clinic Google Calendar event' })).toBeVisible()
  await page.getByRole('button', { name: 'Sync my calendar' }).click()
  await expect(clinic).toBeVisible()
})

test('a session made from an event moves with it, and keeps its length when it is moved by hand', async ({
  page,
  control,
}) => {
  await page.goto('/calendar')
  const session = page.getByRole('button', { name: /Supervision with Daniel/ })
  await session.click()
  await page.getByRole('button', { name: 'Open session' }).click()
  await expect(page).toHaveURL(/\/visits\/\d+\/session/)
  await page.goto('/calendar')
  await expect(session).toContainText('9:00 AM')

  const at = (hour: number, minute: number) => new Date(2031, 4, 9, hour, minute).toISOString()
  const moved = { start_at: at(14, 0), end_at: at(14, 50) }
  await control({ set: { path: 'calendar_events/event-overlap-1', value: moved } })
  // Moves the page's time on by more than a minute and runs the timers that fall due, so the
  // change is read without any action by the user.
  await page.clock.runFor(61_000)
  await expect(session).toContainText('2:00 PM')

  await session.click()
  await page.getByRole('button', { name: 'Edit', exact: true }).click()
  const form = page.getByRole('dialog', { name: 'Edit session' })
  await expect(form.getByRole('combobox', { name: 'Duration' })).toHaveText('50 min')
  // Only the date is changed. May 10 is in the same week, so the session stays in view, and 2:00
  // to 2:50 PM shows that the 50 minutes of the event are kept.
  await form.getByLabel('Date').fill('05/10/2031')
  await form.getByRole('button', { name: 'Save' }).click()
  await session.click()
  await expect(page.getByText('2:00 PM – 2:50 PM')).toBeVisible()
})

test('a plan comes back from the trash only to a time that is free', async ({ page, control }) => {
  // Both plans start at two on the same day, one of them in the trash. Neither has an end, so the
  // clash has to be found from the start.
  const plan = { start_date: new Date(2031, 4, 8, 14).toISOString(), end_date: null, status: 'pending' }
  await control(
    { set: { path: 'visits/101', value: { ...plan, name: 'In the trash', trashed_at: NOW.toISOString() } } },
    { set: { path: 'visits/102', value: { ...plan, name: 'In its place' } } },
  )
  await page.goto('/trash')
  const restore = page.getByRole('button', { name: /Restore.*In the trash/ })
  await restore.click()
  await expect(page.getByText('Another session is planned for that time')).toBeVisible()
  await control({
    set: { path: 'visits/102', value: { start_date: new Date(2031, 4, 8, 15).toISOString() } },
  })
  await restore.click()
  await expect(page.getByText('Session restored')).toBeVisible()
})

test('sessions don’t wait for a calendar that does not answer', async ({ page, control }) => {
  await control({ rule: { on: 'GET /api/integrations/google-calendar/**', status: 503, times: 0 } })
  await page.goto('/calendar')
  await expect(page.getByRole('button', { name: /Halvend session/ }).first()).toBeVisible()
  // Each round moves the page's clock by ten seconds and looks for half a second, until the
  // message appears. So the test need not know how long the page keeps trying before it gives up.
  await expect(async () => {
    await page.clock.runFor(10_000)
    await expect(page.getByText('We could not reach Google Calendar')).toBeVisible({ timeout: 500 })
  }).toPass()
  await control({ release: {} })
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('button', { name: /Supervision with Daniel/ })).toBeVisible()
})

test('what is typed in the form stays while the network is gone', async ({ page, context }) => {
  await page.goto('/calendar')
  await pickSlot(page, 'Thursday, May 8', 14)
  const form = page.getByRole('dialog', { name: 'Schedule a session' })
  const title = form.getByLabel('Session title (optional)')
  await title.fill('Wound check')
  const session = page.getByRole('button', { name: /Halvend session/ }).first()
  await expect(session).toBeVisible()

  await context.setOffline(true)
  // Begins to listen before the focus event sets off the reading, or a quick failure would be
  // missed. It is awaited below.
  const readAgain = page.waitForEvent('requestfailed', (request) => /api\/visits\?/.test(request.url()))
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await readAgain
  await expect(session).toBeVisible()

  // A date in another week makes the calendar read sessions it does not have, which fails offline.
  // The form must survive that as well.
  await form.getByLabel('Date').fill('06/19/2031')
  await expect(page.getByText("We couldn't load your sessions for this week.")).toBeVisible()
  await expect(title).toHaveValue('Wound check')

  await context.setOffline(false)
  await form.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByRole('button', { name: /Wound check/ })).toBeVisible()
})

test('a card can be closed above the form, which stays with what is typed', async ({ page }) => {
  await page.goto('/calendar?halvendExtension=start-session&platform=zoom')
  const card = page.getByRole('alert').filter({ hasText: 'Call started' })
  await expect(card).toBeVisible()
  await pickSlot(page, 'Wednesday, May 7', 14)
  const form = page.getByRole('dialog', { name: 'Schedule a session' })
  const title = form.getByLabel('Session title (optional)')
  await title.fill('Wound check')
  await card.getByRole('button', { name: 'Close' }).click()
  // Closing the card is a press outside the form, and the new date leads to another week. Neither
  // may empty the title.
  await form.getByLabel('Date').fill('06/19/2031')
  await expect(title).toHaveValue('Wound check')
})

test('pages left open over the weekend show the new week, which does not look free while it is read', async ({
  page,
  context,
  control,
}) => {
  const home = await context.newPage()
  await home.goto('/')
  const next = home.getByRole('region', { name: 'Next up' })
  await expect(next).toContainText('Control de diabetes')
  await page.goto('/calendar')
  await expect(page.getByRole('heading', { name: 'May 5 – 11, 2031' })).toBeVisible()

  const fiveDaysMs = 5 * 24 * 3_600_000
  const appointments = 'GET /api/visits/upcoming-appointments'
  // The services' clock goes first and the answers are held beforehand, so what the page asks as
  // soon as its time jumps already meets both. From Wednesday, May 7 five days lead to Monday, May
  // 12.
  await control({ clock: { by_ms: fiveDaysMs } }, { rule: { on: appointments, hold: true, times: 0 } })
  await page.clock.fastForward(fiveDaysMs)
  await expect(page.getByRole('heading', { name: 'May 12 – 18, 2031' })).toBeVisible()
  // While the answer is held, the region has to show that it is being read, not an empty week.
  await expect(next.locator('[aria-busy=true]')).toBeVisible()
  await control({ release: {} })
  await expect(home.getByRole('region', { name: 'Upcoming sessions' })).toContainText('Calls to patients')
})
