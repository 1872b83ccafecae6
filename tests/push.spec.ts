/*
 * Checks when the page asks for notifications, when it registers a browser for pushes and takes it
 * back, and where a reminder shows up. Registration runs against fakePushService, which replaces
 * the browser's push methods before the page loads. Delivery runs against the real service worker
 * through openWithWorker, whose helpers push messages, list notifications and click them. Both
 * have to be set up before the page is opened.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { z } from 'zod'
import { expect, test } from './fixtures.ts'

// One browser of its own kind is enough.
test.describe.configure({ mode: 'default' })
// Grants notifications for the whole file; the group in a new browser takes this back.
test.use({ permissions: ['notifications'] })

/**
 * Works for the owner only, whose name is on the menu button. It returns once the sign-in page
 * stands, so what signing out did can be checked right after.
 */
async function signOut(page: Page) {
  await page.getByRole('button', { name: 'Olivia Reyes' }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
}

test.describe('in a new browser', () => {
  // Undefined overrides the permission granted above, so the browser has not decided yet and the
  // question can come up.
  test.use({ asksForNotifications: true, permissions: undefined })

  test('the first session asks for notifications, and starts without them', async ({ page, signIn }) => {
    await signIn('solo')
    await page.goto('/')
    await page.getByRole('button', { name: 'Start session' }).first().click()
    await page.getByRole('menuitem', { name: 'Dictation' }).click()
    const question = page.getByRole('dialog', { name: 'Turn on Halvend notifications' })
    await question.getByRole('button', { name: 'Not now' }).click()
    await expect(question).toBeHidden()
    await expect(page.getByText('Recording…')).toBeVisible()
  })

  test('a session that starts behind its meeting waits for no answer', async ({ page, signIn }) => {
    await signIn('solo')
    await page.goto('/')
    await page.getByRole('button', { name: 'Start session' }).first().click()
    // An own property on document hides the inherited getter, so the page takes itself for hidden.
    // It is set after the menu is open and before the session starts.
    await page.evaluate(() => Object.defineProperty(document, 'visibilityState', { value: 'hidden' }))
    await page.getByRole('menuitem', { name: 'Dictation' }).click()
    await expect(page.getByText('Recording…')).toBeVisible()
  })

  test('whoever joins a meeting with the start is asked between sessions, and no patient waits for the answer', async ({
    page,
    context,
    signIn,
  }) => {
    // Set on the context rather than the page, so it also covers a tab opened for the meeting; no
    // real call is reached.
    await context.route('https://meet.example/**', (route) => route.fulfill({ body: 'A call' }))
    await signIn('owner')
    await page.goto('/')
    await page.getByRole('button', { name: 'Join & start Telehealth with Rosa Delgado' }).click()
    await expect(page.getByText('Recording…')).toBeVisible()
    await page.getByRole('link', { name: 'Home' }).last().click()
    await page.getByRole('button', { name: 'Start session' }).first().click()
    await page.getByRole('menuitem', { name: 'Dictation' }).click()
    await page.getByRole('button', { name: 'Save & start new' }).click()
    // One session followed straight on another, so recording must start without the question,
    // which comes only after End and save.
    await expect(page.getByText('Recording…')).toBeVisible()
    await page.getByRole('button', { name: 'End session' }).click()
    await page.getByRole('button', { name: 'End and save' }).click()
    const question = page.getByRole('dialog', { name: 'Turn on Halvend notifications' })
    await question.getByRole('button', { name: 'Not now' }).click()
    await expect(question).toBeHidden()
  })
})

test('a browser that allows notifications can be reached until its user signs out', async ({
  page,
  signIn,
  log,
}) => {
  // Has to be registered before the page loads, or its code would find the browser's real push
  // methods.
  await page.addInitScript(fakePushService)
  await signIn('owner')
  await page.goto('/patients')
  const calls = async () => (await log('on=* /api/push/subscriptions')).map(({ on, body }) => [on, body])
  const endpoint = 'https://push.example/browser-1'
  const subscription = {
    endpoint,
    keys: { auth: 'auth-1', p256dh: 'key-1' },
    content_encoding: 'aes128gcm',
    pre_session_enabled: true,
  }
  // Exactly one registration, made of what the fake subscription returns and what the page adds.
  await expect.poll(calls).toEqual([['POST /api/push/subscriptions', subscription]])

  await signOut(page)
  // slice(1) skips the registration. The log is read once, without polling: the browser must be
  // taken off the list before the sign-in page appears.
  expect((await calls()).slice(1)).toEqual([['DELETE /api/push/subscriptions', { endpoint }]])
})

test('nobody is reminded of patients whom they may no longer see', async ({ page, signIn, control, log }) => {
  await page.addInitScript(fakePushService)
  await signIn('clinician')
  await page.goto('/patients')
  const calls = async () => (await log('on=* /api/push/subscriptions')).map(({ on }) => on)
  await expect.poll(calls).toEqual(['POST /api/push/subscriptions'])
  await control({ set: { path: 'team_members/4', value: { role: 'it_admin' } } })
  // The role was changed on the server only; this event gives the page its occasion to look again.
  await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
  await expect.poll(calls).toEqual(['POST /api/push/subscriptions', 'DELETE /api/push/subscriptions'])
})

test('a reminder goes to the page that is looked at, else to the system, and leads back', async ({
  page,
  context,
  signIn,
  control,
  log,
}) => {
  await signIn('owner')
  const worker = await openWithWorker(page, context)
  // Has the server make a reminder for one session. looseObject checks the two fields used here
  // and keeps the others, since the whole reminder is sent on to the worker.
  const reminderOf = async (visit_id: number) => {
    const [pushed] = await control({ push: { to: 'web-push', data: { visit_id } } })
    return z.looseObject({ openUrl: z.string(), tag: z.string() }).parse(pushed)
  }

  // Each reminds of another session: what the page shows itself, it closes in the system at a moment of its own.
  const first = await reminderOf(101)
  await worker.push(first)
  // The page is being looked at, so the worker passes the reminder to it, and the system shows
  // nothing.
  await expect.poll(worker.told).toEqual([{ type: 'pre-session-push', openUrl: first.openUrl }])
  expect(await worker.shown()).toEqual([])

  await worker.lookElsewhere()
  const second = await reminderOf(102)
  const { openUrl, tag } = second
  await worker.push({ openUrl, tag, title: 7 })
  await worker.notify({ ...second, dismissUrl: 'https://evil.example/api/push/appointments/1' })
  // With a dismissUrl on another host the notification still appears but offers only the start.
  // The third one, sent as the server made it, has both actions.
  expect(await worker.shown()).toEqual([{ tag, actions: ['Start transcribing'] }])
  await worker.click('start')
  // toContainEqual, because the list still holds the message about the first reminder.
  await expect.poll(worker.told).toContainEqual({ type: 'pre-session-open', openUrl })

  const third = await reminderOf(103)
  await worker.notify(third)
  expect(await worker.shown()).toEqual([{ tag: third.tag, actions: ['Start transcribing', 'Not a session'] }])
  await worker.click('dismiss')
  const dismissals = async () =>
    (await log('on=POST /api/push/appointments/*/dismissal')).map(({ status, user_id }) => [status, user_id])
  // The dismissal succeeds with 204 and is logged without a user.
  await expect.poll(dismissals).toEqual([[204, null]])
  expect(await worker.shown()).toEqual([])
  // The page of the test and the one from lookElsewhere: neither click may have opened another.
  expect(context.pages()).toHaveLength(2)

  await worker.notify(await reminderOf(104))
  expect(await worker.shown()).toHaveLength(1)
  await signOut(page)
  // Signing out must also clear a reminder that the system is still showing.
  await expect.poll(worker.shown).toEqual([])
})

/** Opens a page whose service worker gets pushes through the browser's debugging protocol. */
async function openWithWorker(page: Page, context: BrowserContext) {
  const debugging = await context.newCDPSession(page)
  let registrationId = ''
  // The listener stands before the domain is enabled, so the first update is not missed. An update
  // without registrations keeps the last known id.
  debugging.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
    registrationId = registrations.at(-1)?.registrationId ?? registrationId
  })
  await debugging.send('ServiceWorker.enable')
  // The list exists before the page's own code runs, so an early message from the worker is kept
  // too.
  await page.addInitScript(`
    window.told = []
    navigator.serviceWorker.addEventListener('message', ({ data }) => told.push(data))`)
  await page.goto('/patients')
  // The empty then drops the registration, which could not be serialized as a result.
  await page.evaluate('navigator.serviceWorker.ready.then(() => {})')
  // The default is evaluated only if the list is empty, so a worker that already runs is taken at
  // once and one still starting is waited for.
  const [worker = await context.waitForEvent('serviceworker')] = context.serviceWorkers()

  // Wraps showNotification to count the calls that have finished. The number goes up only after
  // the original promise resolves, which is what notify waits for.
  await worker.evaluate(`{
    self.timesNotified = 0
    const show = registration.showNotification.bind(registration)
    registration.showNotification = (...notice) => show(...notice).then(() => void (timesNotified += 1))
  }`)
  const timesNotified = () => worker.evaluate<number>('timesNotified')
  const push = (data: unknown) =>
    debugging.send('ServiceWorker.deliverPushMessage', {
      origin: new URL(page.url()).origin,
      registrationId,
      data: JSON.stringify(data),
    })

  return {
    told: () => page.evaluate('told'),
    push,
    /** The browser drops a notification when it is asked which ones it shows before that one stands. */
    notify: async (data: unknown) => {
      // The count is taken before the push. A push that leads to no notification makes this time
      // out, so use push alone for those.
      const before = await timesNotified()
      await push(data)
      await expect.poll(timesNotified).toBe(before + 1)
    },
    shown: () =>
      worker.evaluate(`registration.getNotifications().then((shown) =>
        shown.map(({ tag, actions }) => ({ tag, actions: actions.map(({ title }) => title) })))`),
    /** Only the system itself can click a notification. */
    click: (action: string) =>
      worker.evaluate(`registration.getNotifications().then(([notification]) =>
        void dispatchEvent(new NotificationEvent('notificationclick', { notification, action: '${action}' })))`),
    lookElsewhere: async () => {
      // Playwright makes pages count as focused even in the background; with that switched off,
      // bringing another page to the front really takes the focus away.
      await debugging.send('Emulation.setFocusEmulationEnabled', { enabled: false })
      const elsewhere = await context.newPage()
      await elsewhere.bringToFront()
      const isLookedAt = `clients.matchAll({ includeUncontrolled: true })
        .then((pages) => pages.some(({ focused }) => focused))`
      // Polled in the worker, since its view of the clients decides where the next reminder goes.
      await expect.poll(() => worker.evaluate(isLookedAt)).toBe(false)
    },
  }
}

/** Runs in the page before its own code: no test reaches the push service of the browser's maker. */
function fakePushService() {
  const toJSON = () => ({ keys: { auth: 'auth-1', p256dh: 'key-1' } })
  // Starts as null on every page load, so a reload forgets the subscription.
  let current: object | null = null
  const unsubscribe = async () => {
    current = null
  }
  const subscribe = async (options: object) => {
    current = { endpoint: 'https://push.example/browser-1', options, toJSON, unsubscribe }
    return current
  }
  // Replaces the methods on the prototype, so each PushManager in the page gets them.
  // getSubscription reads current at the time of the call: null before subscribe and after
  // unsubscribe.
  Object.assign(PushManager.prototype, { getSubscription: async () => current, subscribe })
}
