/*
 * Drives the links by which a partner hands a person over to the product, and checks whose account
 * stands in which tab afterwards. Most tests open two tabs in one browser context, since these
 * share their session, and let a link or sign-in in one tab act on the other. To look into the
 * moment between a session being opened and its person being known, the helpers hold back the
 * answer to `/api/me` until the test releases it. Assertions on names, addresses and the server's
 * log then show who is signed in and whether a save got through.
 */
import type { BrowserContext, Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'
import { signInByForm } from './sign-in-form.ts'

/**
 * The part after the tilde picks the account: `linkFor('solo')` signs in Grace Whitfield and
 * `linkFor('owner')` Olivia Reyes, the names that the assertions below look for.
 */
const linkFor = (name: string) =>
  `/auth/quillmere/handoff/?code=signed_in~${name}@demo.example&redirectTo=/patients`

/** Gives the field of a patient's form that is not saved yet. */
async function writeName(page: Page) {
  await page.goto('/patients')
  await page.getByRole('button', { name: 'New patient' }).click()
  const name = page.getByRole('textbox', { name: 'First name' })
  await name.fill('Jonathan')
  await page.getByRole('textbox', { name: 'Last name' }).fill('Adler')
  // The form stays unsaved on purpose. A caller that still finds 'Jonathan' in this field knows
  // that the tab was neither reloaded nor sent elsewhere.
  return name
}

/** Lets a page open a session, but not find out for now whose that is. */
async function holdBackWhoItIs(page: Page, opening: string) {
  // The empty functions are placeholders until the promise takes over. A promise runs its callback
  // at once, so `answer` and `ask` are the real resolvers before anything can call them.
  let answer = () => {}
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  let ask = () => {}
  const asksWhoItIs = new Promise<void>((resolve) => (ask = resolve))
  let isOpen = false
  // `||=` keeps the flag set once the session's response has been seen. Questions to `/api/me`
  // from before that pass straight through, so a page that first checks for an older session isn't
  // stopped too early.
  page.on('response', (response) => (isOpen ||= response.url().endsWith(`/api/${opening}`)))
  await page.route('**/api/me', async (route) => {
    if (isOpen) {
      // Tells the test that the page has got this far, before the request is held. The other way
      // round, the test would wait for `asksWhoItIs` and the page for `answer`, and neither would
      // go on.
      ask()
      await isAnswered
    }
    await route.continue()
  })
  return { asksWhoItIs, answer }
}

/**
 * Comes back while the tab is still halfway: its session is open, but `/api/me` is unanswered. The
 * hold is set up before `goto`, or the first question could slip past it. The caller either calls
 * `answer` or closes the page.
 */
async function openSlowly(context: BrowserContext, link: string) {
  const page = await context.newPage()
  const { asksWhoItIs, answer } = await holdBackWhoItIs(page, 'auth/quillmere/session')
  await page.goto(link)
  await asksWhoItIs
  return { page, answer }
}

test('the partner connects an account once its owner has signed in', async ({ page }) => {
  await page.goto('/auth/quillmere/handoff/?code=sign_in_to_link~solo@demo.example&redirectTo=/patients')
  await expect(page.getByText('Sign in to connect Quillmere')).toBeVisible()
  await signInByForm(page, 'solo')
  await expect(page.getByText('Quillmere is connected to your account.')).toBeVisible()
  await expect(page).toHaveURL(/\/patients$/)
})

test('a link that has been used ends the session and keeps the way on, but not while something is typed, nor for the desktop application', async ({
  page,
  context,
  signIn,
}) => {
  const usedLink = '/auth/sorvanta/handoff/?code=spent&redirectTo=/patients'
  const failure = page.getByText("We couldn't sign you in with Sorvanta. Try again")
  await signIn('solo')
  const writing = await context.newPage()
  // This second tab of the same context holds typed text, which is what keeps the session alive
  // through the first failed link.
  const name = await writeName(writing)
  await page.goto(usedLink)
  await expect(failure).toBeVisible()
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  await expect(name).toHaveValue('Jonathan')

  // Leaving the form drops what was typed, so the next link is kept from ending the session by
  // `client=desktop` alone.
  await writing.goto('/patients')
  await page.goto(`${usedLink}&client=desktop`)
  await expect(failure).toBeVisible()
  // A reload makes the tab load with the session as it now is; without one it could still show the
  // old page of a session that has ended.
  await writing.reload()
  await expect(writing.getByRole('button', { name: 'New patient' })).toBeVisible()

  await page.goto(usedLink)
  await expect(failure).toBeVisible()
  // `%2Fpatients` is the link's `redirectTo`, encoded. That is how the sign-in below still ends at
  // the patients.
  await expect(page).toHaveURL(/\/login\?redirect=%2Fpatients$/)
  await signInByForm(page, 'owner')
  await expect(page).toHaveURL(/\/patients$/)
})

test('a link that signs somebody else in says so first, and never while a session is recorded', async ({
  page,
  context,
  control,
  signIn,
}) => {
  const link = linkFor('solo')
  await signIn('owner')
  const recording = await context.newPage()
  await recording.goto('/visits/101/session')
  await recording.getByRole('button', { name: 'Start session' }).click()
  await recording.getByRole('button', { name: 'Pause' }).waitFor()
  await page.goto(link)
  await expect(page.getByText('A session is being recorded in this browser')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()

  await recording.getByRole('button', { name: 'Pause' }).click()
  // 'Resume' shows that the pause has taken effect. Opening the link sooner could still meet a
  // running recording and be refused as before.
  await recording.getByRole('button', { name: 'Resume' }).waitFor()
  await page.goto(link)
  await expect(
    page.getByRole('heading', { name: "You're now signed in as Grace Whitfield, no longer as Olivia Reyes" }),
  ).toBeVisible()
  // Until that was meant, the new account is open nowhere.
  await expect(recording).toHaveURL(/\/login/)
  // The question has to survive a reload. A name given as a string matches a part of the heading,
  // so the shorter text holds with or without the words about the former account.
  await page.reload()
  await expect(page.getByRole('heading', { name: "You're now signed in as Grace Whitfield" })).toBeVisible()
  await page.getByRole('button', { name: 'Continue as Grace Whitfield' }).click()
  await expect(page).toHaveURL(/\/patients$/)
  await expect(page.getByText('Signed in as Grace Whitfield')).toBeVisible()
  await expect(recording.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()

  // Grace Whitfield is signed in by now, so the same link has nothing to ask and goes straight to
  // the patients.
  await page.goto(link)
  await expect(page).toHaveURL(/\/patients$/)

  // A session that has expired still has its person: only their own sign-out ends the question.
  await control({ set: { path: 'sessions', value: null } })
  await page.reload()
  await expect(page).toHaveURL(/\/login/)
  const refuseStranger = async () => {
    await page.goto(linkFor('owner'))
    await expect(page.getByRole('heading', { name: "You're now signed in as Olivia Reyes" })).toBeVisible()
    await page.getByRole('button', { name: 'Sign out' }).click()
    await expect(page).toHaveURL(/\/login/)
  }
  await refuseStranger()
  // The second round shows that signing out as the refused Olivia Reyes doesn't clear the memory
  // of Grace Whitfield: the same link has to ask again.
  await refuseStranger()
})

// `created` is both the number of patients expected and the switch for the ending: with 0 the
// waiting tab lands on the sign-in page, with 1 its form closes after saving.
for (const { who, name, created } of [
  { who: 'somebody else', name: 'solo', created: 0 },
  { who: 'the same person', name: 'owner', created: 1 },
]) {
  test(`what is sent while a link signs ${who} in waits until that is known`, async ({
    page,
    context,
    signIn,
    log,
  }) => {
    const creations = () => log('on=POST /api/patients')
    await signIn('owner')
    await writeName(page)
    const link = await openSlowly(context, linkFor(name))
    await page.getByRole('button', { name: 'Save patient' }).click()
    await expect(page.getByRole('button', { name: 'Saving…' })).toBeVisible()
    // 'Saving…' proves that the click was taken, and the empty log that the request is being held
    // in the browser. Without the first check, an empty log could just mean that nothing had
    // happened yet.
    expect(await creations()).toEqual([])

    link.answer()
    if (created) await expect(page.getByRole('dialog')).toBeHidden()
    else await expect(page).toHaveURL(/\/login/)
    expect(await creations()).toHaveLength(created)
  })
}

test('a sign-in page older than the session in another tab lets nothing of that into the new account', async ({
  page,
  context,
  signIn,
  log,
}) => {
  // The order matters: this tab loads its sign-in page before `signIn` opens the owner's session,
  // so it starts out knowing nothing of it.
  const signInPage = await context.newPage()
  await signInPage.goto('/login')
  await expect(signInPage.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
  await signIn('owner')
  await writeName(page)
  // The form's sign-in opens its session at another address than the partner's link, so the hold
  // has to watch for that one.
  const arrival = await holdBackWhoItIs(signInPage, 'auth/sorvanta/session')
  await signInByForm(signInPage, 'solo')
  await arrival.asksWhoItIs
  await page.getByRole('button', { name: 'Save patient' }).click()
  await expect(page.getByRole('button', { name: 'Saving…' })).toBeVisible()
  arrival.answer()
  for (const tab of [page, signInPage])
    await expect(tab.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  expect(await log('on=POST /api/patients')).toEqual([])
})

test('a link that is closed before it is known whom it signs in lets no stranger in', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/patients')
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()
  // Closed before `/api/me` was answered, this link leaves it open whose session it started. As it
  // was the owner's own, a reload finds Olivia Reyes still signed in.
  const own = await openSlowly(context, linkFor('owner'))
  await own.page.close()
  await page.reload()
  await expect(page.getByRole('button', { name: 'Olivia Reyes' })).toBeVisible()

  // The same break with somebody else's link must end at the sign-in page, not in Grace
  // Whitfield's account.
  const foreign = await openSlowly(context, linkFor('solo'))
  await foreign.page.close()
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible()
})

test('a foreign page cannot steer a window in which it has opened a link', async ({ page, baseURL }) => {
  await page.route('https://foreign.example/', (route) =>
    route.fulfill({ contentType: 'text/html', body: '<button>Open</button>' }),
  )
  await page.goto('https://foreign.example/')
  const opened = page.waitForEvent('popup')
  // Assigned without a declaration, `opened` becomes a global of the foreign page, so the later
  // `evaluate` can still read it.
  await page.evaluate(`opened = open('${baseURL}/login')`)
  await expect((await opened).getByRole('heading', { name: 'Welcome back' })).toBeVisible()
  // The window has just been seen showing its heading, so it isn't really closed. `closed` reads
  // true because the opener's handle has been cut off from it.
  expect(await page.evaluate('opened.closed')).toBe(true)
})
