/*
 * Follows a clinician from the home page into sessions: by way of a calendar event with an online
 * meeting, a listed appointment, a reminder or a question to the chat. The tests first shape the
 * server through `control`, by setting stored visits, events and settings or by holding and
 * failing requests, then sign in and act on the page. Starts that go wrong are judged twice, by
 * the alert on the page and by the visits the server has stored. Meetings open in a window of
 * their own, whose address is answered by the test itself.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from './fixtures'

const MEETING = 'https://meet.example/rosa-delgado'
const EVENT = 'Telehealth with Rosa Delgado'

/**
 * Fractions are welcome: `inMinutes(5)` lies 300,000 ms ahead, `inMinutes(0.9)` 54,000 ms, which
 * is 54 seconds.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()

/**
 * Filters by text because several alerts can stand on the page at once, and an assertion on a
 * locator that matches more than one element fails.
 */
const card = (page: Page, text: string) => page.getByRole('alert').filter({ hasText: text })

/** Visits that were made from the event. */
async function visitsOfEvent(page: Page) {
  const answer = await page.request.get('/__local/state/visits')
  const visits: { external_event_id?: string }[] = await answer.json()
  // Counts by the event's id and not by title, so visits that have nothing to do with this event
  // don't disturb the number.
  return visits.filter(({ external_event_id }) => external_event_id === 'event-telehealth').length
}

async function joinMeetingWith(page: Page, button: Locator) {
  // The route is set on the context, not on `page`, because the meeting loads in a new window that
  // a route of the page wouldn't cover.
  await page.context().route('https://meet.example/**', (route) => route.fulfill({ body: 'The meeting' }))
  // Waiting starts before the click; a window that opened in between would otherwise be missed.
  const meeting = page.context().waitForEvent('page')
  await button.click()
  await expect(await meeting).toHaveURL(MEETING)
}

const joinAndStart = (page: Page) =>
  joinMeetingWith(page, page.getByRole('button', { name: `Join & start ${EVENT}` }))

test('a session that does not start with its meeting calls the clinician back, until it does', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/')
  // The request is held, neither answered nor refused. The card must therefore come from the start
  // taking too long, not from an error.
  await control({ rule: { on: 'PUT /api/visits/*', hold: true } })
  await joinAndStart(page)
  const failed = card(page, "We couldn't start the session")
  await expect(failed).toContainText(EVENT)

  // Nobody clicks again here: the held request goes through and the first start completes. The
  // count of 1 below shows that no second visit was made along the way.
  await control({ release: {} })
  await expect(page).toHaveURL(/visits\/\d+\/session$/)
  await expect(page.getByText('Recording…')).toBeVisible()
  await expect(failed).toBeHidden()
  expect(await visitsOfEvent(page)).toBe(1)
})

test('a start that fails leaves no visit behind, and can be tried again', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/')
  await control({ rule: { on: 'PUT /api/visits/*', status: 500, times: 0 } })
  await joinAndStart(page)
  const failed = card(page, "We couldn't start the session")
  await expect(failed).toBeVisible()
  // Polled, because the card may show while the visit is still being removed.
  await expect.poll(() => visitsOfEvent(page)).toBe(0)

  // Lifts the failing rule, so the new try from the card itself can succeed.
  await control({ release: {} })
  await failed.getByRole('button', { name: 'Start session' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  await expect(failed).toBeHidden()
})

test('the meeting waits for the answer about the session that is open', async ({ page, signIn, control }) => {
  await control({ set: { path: 'visits/102', value: { status: 'in_progress' } } })
  await signIn('owner')
  await page.goto('/')
  await expect(page.getByRole('region', { name: 'Next up' })).toContainText('Paused')
  await page.getByRole('button', { name: `Join & start ${EVENT}` }).click()
  const question = page.getByRole('dialog', { name: 'Session in progress' })
  await expect(question).toBeVisible()
  // The one page is home itself: while the question stands, no meeting window may have opened.
  expect(page.context().pages()).toHaveLength(1)

  // The meeting opens with the answer to the question, so it is this button that has to bring up
  // the window.
  await joinMeetingWith(page, question.getByRole('button', { name: 'Save & start new' }))
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('an appointment becomes a prepared session, and stands there once', async ({
  page,
  signIn,
  control,
}) => {
  const soon = { title: 'Case review', start_at: inMinutes(5), end_at: inMinutes(35) }
  await control({ set: { path: 'calendar_events/event-telehealth', value: soon } })
  await signIn('owner')
  await page.goto('/')
  const upcoming = page.getByRole('region', { name: 'Upcoming sessions' })
  // Before the click the appointment is a button, which makes a session of it. Afterwards the same
  // name belongs to a link, which leads to the session that now exists.
  await upcoming.getByRole('button', { name: 'Open Case review' }).click()
  await expect(page).toHaveURL(/visits\/\d+\/session$/)
  await page.getByRole('navigation').getByRole('link', { name: 'Home' }).click()
  // The calendar event and the session made from it share a title. A count of 2 would mean that
  // both are listed.
  await expect(upcoming.getByRole('listitem').filter({ hasText: 'Case review' })).toHaveCount(1)
  await expect(upcoming.getByRole('link', { name: 'Open Case review' })).toBeVisible()
})

test('an event that is hidden from the week is gone from home too', async ({ page, signIn }) => {
  await signIn('owner')
  await page.goto('/')
  const event = page.getByRole('main').getByText(EVENT)
  await expect(event).toBeVisible()
  const menu = page.getByRole('navigation')
  await menu.getByRole('link', { name: 'Calendar' }).click()
  await page.getByRole('button', { name: new RegExp(EVENT) }).click()
  await page.getByRole('button', { name: 'Hide from my week' }).click()
  await expect(page.getByText(/^Hidden from your week/)).toBeVisible()

  await menu.getByRole('link', { name: 'Home' }).click()
  // Waits until home has its list again. Without this, a count of 0 would also hold on a page that
  // hasn't loaded yet.
  await expect(page.getByRole('region', { name: 'Upcoming sessions' })).toBeVisible()
  await expect(event).toHaveCount(0)
})

test('a reminder starts its session, after the question about one that is open', async ({
  page,
  signIn,
  control,
}) => {
  // The start lies 54 seconds ahead, near enough for the reminder to come up while the patients
  // page is open.
  await control({
    set: { path: 'visits/101', value: { name: 'Knee check', start_date: inMinutes(0.9), status: 'pending' } },
  })
  await signIn('owner')
  await page.goto('/patients')
  const reminder = card(page, 'Knee check')
  await expect(reminder).toBeVisible()

  // Set once the reminder already stands, so the open session is news to the page and has to be
  // found out when the reminder is clicked.
  await control({ set: { path: 'visits/102', value: { status: 'in_progress' } } })
  await reminder.getByRole('button', { name: 'Start session' }).click()
  const question = page.getByRole('dialog', { name: 'Session in progress' })
  await question.getByRole('button', { name: 'Save & start new' }).click()
  await expect(page).toHaveURL(/visits\/101\/session$/)
  await expect(page.getByText('Recording…')).toBeVisible()
})

test('a session without a title goes by its patient, whom nothing names that comes by itself', async ({
  page,
  signIn,
  control,
}) => {
  const soon = { name: null, patient_id: 1, start_date: inMinutes(0.9), status: 'pending' }
  await control({ set: { path: 'visits/101', value: soon } })
  await signIn('owner')
  await page.goto('/')
  await expect(page.getByRole('region', { name: 'Upcoming sessions' })).toContainText('Helen Marsh')
  // The reminder comes up unasked on whatever screen is open, so it says 'Untitled session', while
  // the list on home may name Helen Marsh.
  const reminder = card(page, 'Untitled session')
  await expect(reminder).toBeVisible()
  await expect(reminder).not.toContainText('Helen')
})

test('a reminder that was clicked outside the application shows its session once, also after a sign-in', async ({
  page,
}) => {
  // Opened without a session, so the parameter has to outlast the detour through the sign-in form.
  await page.goto('/?pre_session=visit-102')
  await page.getByLabel('Email', { exact: true }).first().fill('owner@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
  await expect(page.getByRole('alert').getByRole('button', { name: 'Start session' })).toBeVisible()
  // The parameter is gone from the address, so a reload has nothing left that would bring the card
  // up again.
  await expect(page).toHaveURL(/\/$/)
})

test('who asks at home writes on in the chat', async ({ page, signIn }) => {
  await signIn('owner')
  await page.goto('/')
  await page.getByRole('textbox', { name: /^Ask about your practice/ }).fill('Who takes ibuprofen?')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/\/chat\?chatId=/)
  await expect(page.getByRole('textbox', { name: /^Ask about your practice/ })).toBeFocused()
})

test('a question asked at home goes to the chat page with the files that a message may have', async ({
  page,
  signIn,
  control,
}) => {
  // With a limit of 2, the three files chosen below end as a.txt and b.txt attached and c.txt
  // turned away.
  await control({ set: { path: 'settings', value: { attachment_limits: { max_files_per_message: 2 } } } })
  await signIn('owner')
  await page.goto('/')
  const question = page.getByRole('textbox', { name: /^Ask about your practice/ })
  await question.fill('What do these say?')
  await page.getByRole('button', { name: 'Add context' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('menuitem', { name: /^Attach/ }).click()
  const files = ['a.txt', 'b.txt', 'c.txt'].map((name) => ({
    name,
    mimeType: 'text/plain',
    buffer: Buffer.from(name),
  }))
  await (await chooser).setFiles(files)
  const banner = page.getByText('You can attach up to 2 files')
  await expect(banner).toBeVisible()
  await expect(page.getByText('c.txt')).toHaveCount(0)
  // Removing one file leaves one of two, so there is room again and the notice has to go.
  await page.getByRole('button', { name: /^Remove a\.txt/ }).click()
  await expect(banner).toBeHidden()

  await question.press('Enter')
  await expect(page).toHaveURL(/\/chat(\?|$)/)
})
