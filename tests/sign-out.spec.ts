/*
 * Drives sign-out and session expiry through a real browser, and checks what becomes of unsaved
 * work: the same person gets it back, and somebody else neither sees nor sends it. A test arranges
 * a failure through `control` or a cut connection, leaves by the menu or lets the session end, and
 * comes back by the sign-in form. The outcome is read from the page, from the saved visit or from
 * the request log. The order of these steps carries the tests, because a fault set too late or
 * lifted too early lets the work be saved before the sign-out.
 */
import type { Page, Route } from '@playwright/test'
import { expect, test } from './fixtures.ts'
import { signInByForm } from './sign-in-form.ts'
import { watchRecording } from './watch-recording.ts'

/**
 * The mark of being signed out. A locator is looked up anew at each use, so this works for a
 * second tab and across reloads.
 */
const loginHeading = (page: Page) => page.getByRole('heading', { name: 'Welcome back' })

/**
 * The menu button carries the name of the account, so a test that is signed in as somebody other
 * than the owner has to pass that name. The click on "Yes" is the last step and nothing is awaited
 * after it. Callers wait themselves for what should follow, be it the login heading or a second
 * question about unsaved work.
 */
async function signOut(page: Page, name = 'Olivia Reyes') {
  await page.getByRole('button', { name }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
}

/**
 * Asks the backend for its state instead of trusting what the page shows. It reads visit 101, the
 * one the recording tests use, and keeps the texts alone, so a comparison with the heard lines
 * depends on words and their order and on no other field.
 */
async function savedLines(page: Page) {
  const answer = await page.request.get('/__local/state/visits/101')
  const { transcription }: { transcription: { text: string }[] } = await answer.json()
  return transcription.map(({ text }) => text)
}

test('a sign-out that the backend does not answer leaves at once and lets nobody back in', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits/110')
  await expect(page.getByRole('main')).toContainText('Helen')
  // This has to stand before the sign-out, so that its request is caught. The login heading must
  // then appear while the answer is still held back.
  await control({ rule: { on: 'POST /api/auth/logout', hold: true, times: 0 } })
  await signOut(page)
  await expect(loginHeading(page)).toBeVisible()

  // Two ways back in are tried while the backend has not confirmed the sign-out: the browser
  // history, and a new tab that shares the cookies of this context.
  await page.goBack()
  await expect(loginHeading(page)).toBeVisible()
  const otherTab = await context.newPage()
  await otherTab.goto('/visits/110')
  await expect(loginHeading(otherTab)).toBeVisible()

  // The sign-outs of both tabs are answered as soon as the next person has a cookie.
  const session = async () => (await context.cookies()).find(({ name }) => name === 'halvend_session')?.value
  // The old cookie value is kept so that the poll below can tell when the next person's session
  // has replaced it. At that moment the page itself still waits for its sign-in answer, and this
  // is the gap into which the held sign-outs are released.
  const before = await session()
  const answer = await answerLate(page, 'auth/sorvanta/session')
  await signInByForm(page, 'solo')
  await expect.poll(session).not.toBe(before)
  await control({ release: {} })
  await answer()
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  // A late sign-out that ended the new session might leave the page already on screen untouched.
  // The reload makes the page depend on the cookie again.
  await page.reload()
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
})

test('a recording that is signed out over a connection cut at that moment is whole once its clinician is back', async ({
  page,
  context,
  control,
  signIn,
}) => {
  const { lines } = await watchRecording(page)
  // The comparison is strict: `hearLines(8)` comes back once a ninth line has been heard.
  const hearLines = (count: number) => expect.poll(() => lines().length).toBeGreaterThan(count)
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 40 } } } })
  await signIn('owner')
  const otherTab = await context.newPage()
  await otherTab.goto('/visits/110')
  await expect(otherTab.getByRole('main')).toContainText('Helen')
  // The second tab was opened last, so the recording tab is brought forward before it starts.
  await page.bringToFront()
  await page.goto('/visits/101/session')
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await hearLines(8)

  // The cut applies to the whole context, so both tabs go offline together and the sign-out cannot
  // reach the backend.
  await context.setOffline(true)
  await page.getByRole('button', { name: 'Got it' }).click()
  await signOut(page)
  await expect(page.getByText("Part of your work isn't saved yet.")).toBeVisible()
  // `signOut` has already answered the first question. This "Yes" answers the second one, about
  // unsaved work. The other tab must then show the login page too, although no request can get
  // through.
  await page.getByRole('button', { name: 'Yes' }).click()
  for (const tab of [page, otherTab]) await expect(loginHeading(tab)).toBeVisible()
  await page.goBack()
  await expect(loginHeading(page)).toBeVisible()
  // Taken after the sign-out, so that it holds whatever was heard up to the end of the recording.
  const said = lines().map(({ text }) => text)

  await context.setOffline(false)
  await signInByForm(page, 'owner')
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()
  // Saving goes on after the sign-in, hence the poll. Equality of the whole list catches a doubled
  // or misplaced line as well as a lost one.
  await expect.poll(() => savedLines(page)).toEqual(said)
  await expect(otherTab.getByRole('main')).toContainText('Helen')

  // What was said offline has no words yet. They come with the end.
  await page.goto('/visits/101/session')
  await page.getByRole('button', { name: 'End session', exact: true }).click()
  await page.getByRole('button', { name: 'End and save', exact: true }).click()
  await expect(page).toHaveURL(/visits\/101$/)
  // The end has to add lines to those heard before: with nine in `said`, at least ten must be
  // saved.
  expect((await savedLines(page)).length).toBeGreaterThan(said.length)
})

test('a reload that finds its session expired loses no word of the recording', async ({
  page,
  control,
  signIn,
}) => {
  const { lines } = await watchRecording(page)
  // Once a dialog listener is attached, Playwright leaves the answer to it, and an unanswered
  // question would block the page. The reload can raise one, since there are unsaved words.
  page.on('dialog', (question) => void question.accept())
  // The first save is let through and the later ones fail, so the words that follow are still
  // unsaved when the page reloads.
  await control({ rule: { on: 'PUT /api/visits/101', skip: 1, status: 0, times: 0 } })
  await signIn('owner')
  await page.goto('/visits/101/session')
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await expect.poll(() => lines().length).toBeGreaterThan(2)

  // The wait starts before the reload. Started later, it could miss the refusal and hang.
  const refusal = page.waitForResponse((answer) => answer.status() === 401)
  // The session ends when the reload has begun, and the old page hears of it before the new one comes.
  const afterRefusal = async (route: Route) => {
    await control({ set: { path: 'sessions', value: null } })
    // The request for the new document is held here, and until it is answered the old page keeps
    // running. Waiting for the whole 401 answer gives that page the chance to learn that its
    // session is gone.
    await (await refusal).finished()
    await route.continue()
  }
  // The exact address matches the document and not the calls to the API. With `times: 1` a later
  // load of the same address is not held again.
  await page.route(page.url(), afterRefusal, { times: 1 })
  await page.reload()
  await expect(loginHeading(page)).toBeVisible()
  const said = lines().map(({ text }) => text)
  // Saves have to work again before the sign-in, or the kept words could not arrive.
  await control({ release: {} })
  await signInByForm(page, 'owner')
  await expect.poll(() => savedLines(page)).toEqual(said)
})

/** The owner writes in one tab when the connection is cut, and signs out in another one. */
async function signOutWhileWriting(page: Page, writing: Page) {
  await writing.goto('/visits/123')
  await writing
    .getByRole('tabpanel', { name: 'Notes' })
    .getByRole('button', { name: 'Edit', exact: true })
    .click()
  // The account button is awaited before the connection is cut, because the page has to be loaded
  // for its menu to work offline.
  await page.goto('/')
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()
  await page.context().setOffline(true)
  // Typed after the cut, so these words cannot have been saved. They go in key by key, as a person
  // would type them.
  await writing.getByRole('textbox', { name: 'Plan' }).pressSequentially('Came alone. ')
  await signOut(page)
  // The wording names another window because the tab that signs out has nothing unsaved itself.
  await expect(page.getByText("Part of your work in another window isn't saved yet.")).toBeVisible()
  await page.getByRole('button', { name: 'Yes' }).click()
  for (const tab of [page, writing]) await expect(loginHeading(tab)).toBeVisible()
  // The connection returns when both tabs are signed out. Any earlier, the note could be saved
  // under the old session and the tests would prove nothing.
  await page.context().setOffline(false)
}

test('whoever signs in on a phone after somebody has signed out sees the page, and not the menu', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 740 })
  await signIn('owner')
  await page.goto('/')
  // The menu is open at the moment of the sign-out. That is the state which must not carry over to
  // the next person.
  await page.getByRole('button', { name: 'Open menu' }).click()
  await signOut(page)
  await signInByForm(page, 'solo')
  await expect(page.getByRole('heading', { name: /, Grace$/ })).toBeVisible()
})

test('what another tab could not save is saved when the same person signs in again', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('owner')
  const writing = await context.newPage()
  await signOutWhileWriting(page, writing)
  await signInByForm(page, 'owner')
  // The writing tab is not touched after the sign-in. It has to return by itself to the same
  // visit, with the typed words.
  await expect(writing).toHaveURL(/visits\/123$/)
  await expect(writing.getByText('Came alone. ')).toBeVisible()
})

test('for another person the old tab begins afresh, and sends nothing of the one before', async ({
  page,
  context,
  signIn,
  log,
}) => {
  await signIn('owner')
  const writing = await context.newPage()
  await signOutWhileWriting(page, writing)
  await signInByForm(page, 'solo')
  await expect(writing.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  await expect(writing).toHaveURL(/\/$/)
  // An empty log proves something only once the old tab has had its chance to send. The two checks
  // above wait until it has settled on the new person's start page.
  expect(await log('on=PUT /api/visits/**')).toEqual([])
})

test('a session that expires in the middle of a form says what is lost, and not to the next person', async ({
  page,
  signIn,
  control,
}) => {
  const notice = page.getByText('signed out before you saved what you typed').first()
  await signIn('owner')
  const writePatient = async () => {
    await page.getByRole('link', { name: 'Patients', exact: true }).click()
    await page.getByRole('button', { name: 'New patient' }).click()
    await page.getByRole('textbox', { name: 'First name' }).fill('Jonathan')
  }
  // Visits another page first, so that going back has somewhere to lead, and then stops with the
  // question still open. The session thus expires while a dialog waits for its answer.
  const writeAndLeave = async () => {
    await page.getByRole('link', { name: 'Templates', exact: true }).click()
    await writePatient()
    await page.goBack()
    await expect(page.getByRole('dialog', { name: 'Leave this page?' })).toBeVisible()
  }
  const writeFeedback = async () => {
    await page.getByRole('button', { name: 'Olivia Reyes' }).click()
    await page.getByRole('menuitem', { name: 'Give us feedback' }).click()
    await page.getByLabel('Message').fill('The calendar is late')
  }
  // Emptying the sessions does not reach the page by itself. The `visibilitychange` event stands
  // in for somebody returning to the window, upon which the page finds out that it is signed out.
  const expireAfter = async (write: () => Promise<void>) => {
    await write()
    await control({ set: { path: 'sessions', value: null } })
    await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
    await expect(loginHeading(page)).toBeVisible()
    await expect(notice).toBeVisible()
  }
  await page.goto('/')
  // Each round ends signed in as the owner, which is where the next one starts.
  for (const write of [writePatient, writeFeedback, writeAndLeave]) {
    await expireAfter(write)
    await signInByForm(page, 'owner')
    // No question of the page before is left over.
    await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()
    await expect(notice).toBeVisible()
  }

  await expireAfter(writePatient)
  await signInByForm(page, 'solo')
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  // Checked after the new name is visible. A page that is still loading has no notice either and
  // would pass at once.
  await expect(notice).toBeHidden()
})

/** Keeps the answer to a change back. Gives the function that lets it come. */
async function answerLate(page: Page, path: string) {
  // The empty function is there for the type checker, which does not see that a promise runs its
  // callback at once. By the next line `answer` is already the real `resolve`.
  let answer = () => {}
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  await page.route(`**/api/${path}`, async (route) => {
    // Other methods on the same path go on to whatever would have handled them without this route.
    if (route.request().method() !== 'POST') return route.fallback()
    // The backend gets the request at once and carries out the change. The page alone is kept
    // waiting for the answer.
    const response = await route.fetch()
    await isAnswered
    // Status and body are passed on, without the original headers. A new cookie is in the browser
    // context already, since `route.fetch` shares its cookies, and so the first test can see it
    // change before the page has its answer.
    return route.fulfill({ status: response.status(), json: await response.json() })
  })
  return async () => {
    // The wait is set up before the answer is let go, so the response cannot slip past. The path
    // must end the address: for `team`, a call to `/team/invitations` does not count.
    const late = page.waitForResponse(
      (response) => response.request().method() === 'POST' && response.url().endsWith(`/${path}`),
    )
    answer()
    await late
  }
}

test('a team that is founded only after somebody else has signed in invites nobody in their name', async ({
  page,
  signIn,
  log,
}) => {
  await signIn('solo')
  await page.goto('/settings/teams')
  await page.getByRole('link', { name: 'Create your team' }).click()
  await page.getByRole('textbox', { name: 'Team name' }).fill('Lakeview')
  await page.getByRole('textbox', { name: 'Email' }).fill('stranger@mail.example')
  await page.getByRole('button', { name: 'Continue to sign the BAA' }).click()
  await page.getByRole('checkbox').click()
  // Set up before the click that sends the request, or the answer would come at its usual time.
  const answer = await answerLate(page, 'team')
  await page.getByRole('button', { name: 'Start team' }).click()
  // The backend must have received the request before the page is left. Otherwise the test would
  // cover a team that was never asked for.
  await expect.poll(() => log('on=POST /api/team')).toHaveLength(1)
  await page.goBack()
  await page.goBack()
  await signOut(page, 'Grace Whitfield')
  await signInByForm(page, 'admin')
  await expect(page.getByRole('button', { name: 'Priya Nair' })).toBeVisible()

  // The answer arrives in the next person's session. Moving to another page and waiting for its
  // heading gives a wrongly sent invitation time to show up in the log.
  await answer()
  await page.getByRole('link', { name: 'Patients', exact: true }).click()
  await expect(page.getByRole('heading', { name: 'Patients' })).toBeVisible()
  expect(await log('on=POST /api/team/invitations')).toEqual([])
})

test('a chat that is made only after somebody else has signed in says nothing in their name', async ({
  page,
  signIn,
  log,
}) => {
  await signIn('owner')
  await page.goto('/chat')
  const answer = await answerLate(page, 'chats')
  await page
    .getByRole('textbox', { name: /Ask|message/i })
    .last()
    .fill('How is Helen?')
  await page.keyboard.press('Enter')
  await expect.poll(() => log('on=POST /api/chats')).toHaveLength(1)
  await signOut(page)
  await signInByForm(page, 'solo')
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()

  await answer()
  await page.getByRole('link', { name: 'Patients', exact: true }).click()
  await expect(page.getByRole('heading', { name: 'Patients' })).toBeVisible()
  // The pattern covers the paths below `/api/chats`, so the request that made the chat does not
  // count. A message posted into that chat would.
  expect(await log('on=POST /api/chats/**')).toEqual([])
})

test("a session whose last words somebody else's sign-in dropped says that they are missing", async ({
  page,
  control,
  signIn,
}) => {
  const { lines } = await watchRecording(page)
  const missing = page.getByText('Some words of this session are missing')
  await signIn('owner')
  await page.goto('/visits/101/session')
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  // Saves fail from here on, but not before the recording is known to run, so that its start is
  // undisturbed.
  await control({ rule: { on: 'PUT /api/visits/101', status: 503, times: 0 } })
  await expect.poll(() => lines().length).toBeGreaterThan(2)
  await signOut(page)
  await expect(page.getByText("Part of your work isn't saved yet.")).toBeVisible()
  await page.getByRole('button', { name: 'Yes' }).click()
  // Lifted after the sign-out, so the last words are still unsaved when somebody else signs in.
  await control({ release: {} })

  await signInByForm(page, 'solo')
  // No wait is needed in between: the click inside `signOut` waits for the button with this name,
  // which appears when the sign-in is done.
  await signOut(page, 'Grace Whitfield')
  await signInByForm(page, 'owner')
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()
  await page.goto('/visits/101/session')
  await expect(missing).toBeVisible()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.reload()
  // The button shows that the session page is back. Without this wait, the check for a hidden
  // notice would pass on a page that is still loading.
  await expect(page.getByRole('button', { name: 'End session', exact: true }).first()).toBeVisible()
  await expect(missing).toBeHidden()
})
