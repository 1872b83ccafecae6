import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

/** What the page's address says, without its origin. */
const address = (page: Page) => {
  const { pathname, search, hash } = new URL(page.url())
  return decodeURIComponent(pathname + search + hash)
}
const opens = (page: Page, expected: string) => expect.poll(() => address(page)).toBe(expected)

const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name })

test('without a session every address waits behind the sign-in', async ({ page }) => {
  await page.goto('/patients?page=2')
  await opens(page, '/login?redirect=/patients?page=2')
  await page.goto('/nothing/here')
  await opens(page, '/login?redirect=/nothing/here')
})

test('a session that ends is noticed once, and the way back is kept', async ({ page, signIn, control }) => {
  await signIn('owner')
  await page.goto('/patients?page=2')
  await expect(title(page, 'Patients')).toBeVisible()
  const pagesBefore = await page.evaluate(() => history.length)
  await control({ set: { path: 'sessions', value: null } })
  await page.reload()
  await opens(page, '/login?redirect=/patients?page=2')
  expect(await page.evaluate(() => history.length)).toBe(pagesBefore)
})

test('who is signed in goes on to the wanted page, but never out of the application', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/patients')
  await expect(title(page, 'Patients')).toBeVisible()
  for (const [redirect, expected] of [
    ['/visits?date=today&utm_source=x#top', '/visits?date=today#top'],
    ['//evil.example', '/'],
    ['/\\evil.example', '/'],
    ['visits', '/'],
  ] as const) {
    await page.goto(`/login?redirect=${encodeURIComponent(redirect)}`)
    await opens(page, expected)
  }
  await page.goto('/login?client=desktop')
  await expect(page.getByRole('navigation', { name: 'Primary navigation' })).toBeHidden()
  await opens(page, '/login?client=desktop')
})

for (const [name, path, expected] of [
  ['it', '/', '/settings/profile'],
  ['it', '/settings/general', '/settings/profile'],
  ['it', '/settings/teams', '/settings/teams'],
  ['overdue', '/patients', '/access-restricted'],
  ['owner', '/access-restricted', '/'],
  ['owner', '/nothing/here', '/'],
  ['owner', '/settings?tab=appearance', '/settings/general'],
] as const) {
  test(`${name} opens ${path} and gets ${expected}`, async ({ page, signIn }) => {
    await signIn(name)
    await page.goto(path)
    await opens(page, expected)
  })
}

test('the way back from a page that was opened from elsewhere leads to its list', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/site/support')
  await page.goto('/patients/1')
  await page.getByRole('button', { name: 'Back' }).click()
  await opens(page, '/patients')
})

test('maintenance closes every page at once and gives it back as it was', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/settings/general')
  await expect(title(page, 'General')).toBeVisible()

  await control({
    set: { path: 'settings', value: { maintenance: true, maintenance_message: 'We are back at nine.' } },
  })
  await page.reload()
  await expect(title(page, 'Halvend is down for maintenance')).toBeVisible()
  await expect(page.getByText('We are back at nine.')).toBeVisible()

  await control({ set: { path: 'settings', value: { maintenance: false } } })
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await expect(title(page, 'General')).toBeVisible()
  await opens(page, '/settings/general')
})

test('maintenance covers a dialog in which somebody writes, and gives it back as it was', async ({
  page,
  signIn,
  control,
}) => {
  const maintenance = async (isOn: boolean) => {
    await control({ set: { path: 'settings', value: { maintenance: isOn } } })
    await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  }
  await signIn('owner')
  await page.goto('/patients')
  await page.getByRole('button', { name: 'New patient' }).click()
  const name = page.getByRole('textbox', { name: 'First name' })
  await name.fill('Jonathan')
  await maintenance(true)
  // A press would meet whatever lay over it.
  await title(page, 'Halvend is down for maintenance').click()
  await page.keyboard.press('Escape')

  await maintenance(false)
  await expect(title(page, 'Halvend is down for maintenance')).toBeHidden()
  await expect(name).toBeFocused()
  await expect(name).toHaveValue('Jonathan')
})

test('maintenance during a session costs no word of it', async ({ page, signIn, control }) => {
  const maintenance = (isOn: boolean) => ({ set: { path: 'settings', value: { maintenance: isOn } } })
  const lines = page
    .getByRole('log', { name: 'Transcript', includeHidden: true })
    .getByRole('paragraph', { includeHidden: true })
  await control({ set: { path: 'settings', value: { timings: { 'spoken-word': 20 } } } })
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await page.getByRole('menuitem', { name: 'In-person' }).click()
  await page.getByRole('button', { name: 'Show transcription' }).click()
  await expect(lines.nth(1)).toBeVisible()

  await control(maintenance(true))
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await expect(title(page, 'Halvend is down for maintenance')).toBeVisible()
  await expect(lines.first()).toBeHidden()
  const linesBefore = await lines.count()
  await expect.poll(() => lines.count()).toBeGreaterThan(linesBefore + 2)

  await control(maintenance(false))
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await expect(lines.nth(linesBefore + 2)).toBeVisible()
})

test('a start without network says that it is working, then asks to sign in', async ({ page, context }) => {
  await page.clock.install()
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { get: () => false }))
  await context.route('**/api/**', (route) => route.abort())
  await page.goto('/visits')
  await page.clock.runFor(2_000)
  await expect(page.getByRole('status')).toBeVisible()
  for (let second = 0; second < 30; second += 1) await page.clock.runFor(1_000)
  await opens(page, '/login?redirect=/visits')
})

test('a computer that is opened in another time zone says the times there, beside a recording and after a text', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await control({ set: { path: 'visits/101', value: { visit_type: 'in_person' } } })
  const debugging = await page.context().newCDPSession(page)
  const travel = async (timezoneId: string) => {
    await debugging.send('Emulation.setTimezoneOverride', { timezoneId: '' })
    await debugging.send('Emulation.setTimezoneOverride', { timezoneId })
  }
  const look = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  const startedAt = page.getByRole('main').getByText(/\d\d\/\d\d, \d+:\d\d [AP]M/)
  const hour = async () => /, (\d+)/.exec(await startedAt.innerText())?.[1]

  await travel('Etc/GMT-3')
  await page.goto('/visits/101/session')
  await page.getByRole('button', { name: 'Start session' }).click()
  await expect(page.getByText('Recording…')).toBeVisible()
  const there = Number(await hour())
  const notes = page.getByRole('textbox', { name: 'In-session notes' })
  await notes.fill('Ankle')

  await travel('Etc/GMT-2')
  await look()
  await expect(notes).toBeFocused()
  expect(await hour()).toBe(`${there}`)

  await page.getByRole('main').focus()
  await look()
  await expect.poll(hour).toBe(`${there === 1 ? 12 : there - 1}`)
  await expect(page.getByText('Recording…')).toBeVisible()
  await expect(notes).toHaveValue('Ankle')

  await page.getByRole('button', { name: 'End session', exact: true }).click()
  const question = page.getByRole('dialog')
  await expect(question).toBeVisible()
  await travel('Etc/GMT-3')
  await look()
  await expect(question).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(question).toBeHidden()

  await page.getByRole('link', { name: 'Chat' }).click()
  const newChat = page.getByRole('complementary').getByRole('link', { name: 'New chat' })
  const drawnBefore = await newChat.evaluateHandle((link) => link)
  await travel('Etc/GMT-1')
  await look()
  await expect.poll(() => drawnBefore.evaluate((link) => link.isConnected)).toBe(false)
  await expect(newChat).toHaveCount(1)
  await debugging.detach()
})

test('the keyboard reaches every page, the menu and the way out', async ({ page, signIn, control }) => {
  await signIn('owner')
  await page.goto('/calendar')
  await page.getByRole('link', { name: 'Patients' }).focus()
  await page.keyboard.press('Enter')
  await expect(title(page, 'Patients')).toBeVisible()
  await expect(page.getByRole('link', { name: 'Patients' })).toHaveAttribute('aria-current', 'page')

  await page.getByRole('button', { name: 'Collapse sidebar' }).focus()
  await page.keyboard.press('Enter')
  await page.getByRole('link', { name: 'Templates' }).focus()
  await expect(page.getByRole('tooltip', { name: 'Templates' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: 'Expand sidebar' })).toBeVisible()

  // The backend cannot be told, and still nobody stays signed in here.
  await control({ rule: { on: 'POST /api/auth/logout', status: 500 } })
  await page.getByRole('button', { name: /^Olivia Reyes/ }).focus()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('menuitem', { name: 'Settings' })).toBeFocused()
  await page.keyboard.press('End')
  await expect(page.getByRole('menuitem', { name: 'Sign out' })).toBeFocused()
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Yes' }).press('Enter')
  await opens(page, '/login')
})

/** Runs in the page before its own code. */
const noteFoldingSidebar = () =>
  new MutationObserver(() => document.documentElement.toggleAttribute('data-sidebar-folded', true)).observe(
    document,
    { subtree: true, attributeFilter: ['data-shell-collapsed'] },
  )

test('in a window too narrow for it the sidebar is folded when it appears, and it follows the window', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 1000, height: 720 })
  await page.addInitScript(noteFoldingSidebar)
  await signIn('owner')
  await page.goto('/patients')
  const expand = page.getByRole('button', { name: 'Expand sidebar' })
  await expect(expand).toBeVisible()
  await expect(page.locator('html')).not.toHaveAttribute('data-sidebar-folded')

  await page.setViewportSize({ width: 1100, height: 720 })
  await expect(page.getByRole('button', { name: 'Collapse sidebar' })).toBeVisible()
  await page.setViewportSize({ width: 1000, height: 720 })
  await expect(expand).toBeVisible()
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 375, height: 720 }, hasTouch: true, isMobile: true })

  test('the menu lies over the page and leaves with the choice', async ({ page, signIn }) => {
    await signIn('owner')
    await page.goto('/patients')
    await page.getByRole('button', { name: 'Open menu' }).tap()
    const menu = page.getByRole('dialog', { name: 'Main navigation' })
    await menu.getByRole('link', { name: 'Calendar' }).tap()
    await expect(menu).toBeHidden()
    await opens(page, '/calendar')

    await page.goto('/settings')
    await page.getByRole('link', { name: 'Profile' }).tap()
    await expect(title(page, 'Your profile')).toBeVisible()
    await page.getByRole('button', { name: 'Back' }).tap()
    await expect(title(page, 'Settings')).toBeVisible()
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(375)
  })

  test('long names stay within the page and the menu', async ({ page, signIn, control }) => {
    const name = 'Riverside Center for Family Medicine and Psychosomatics'
    await control(
      { set: { path: 'teams/1', value: { name } } },
      { set: { path: 'users/1', value: { name } } },
    )
    await signIn('owner')
    await page.goto('/settings/teams')
    await expect(page.getByText(name, { exact: true }).first()).toBeVisible()
    expect(await page.locator('main').evaluate((main) => main.scrollWidth - main.clientWidth)).toBe(0)
    await page.getByRole('button', { name: 'Open menu' }).click()
    const account = page.getByRole('dialog').getByRole('button', { name })
    await expect(account).toBeVisible()
    expect((await account.boundingBox())?.width).toBeLessThan(300)
  })
})

test('who enlarges the page to 200 % sees more than two entries of the menu, and more than three lines of an answer', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 640, height: 360 })
  await signIn('owner')
  await page.goto('/patients')
  await page.getByRole('button', { name: 'Open menu' }).click()
  const menu = page.getByRole('dialog', { name: 'Main navigation' })
  await expect(menu.getByRole('link', { name: 'Calendar' })).toBeInViewport({ ratio: 1 })
  await menu.getByRole('link', { name: 'Connections' }).scrollIntoViewIfNeeded()
  await menu.getByRole('button', { name: 'Olivia Reyes' }).click()
  await expect(page.getByRole('menuitem', { name: 'Sign out' })).toBeInViewport({ ratio: 1 })

  await page.goto('/chat?chatId=201')
  const thread = page.locator('[data-thread-scroll]')
  await expect.poll(async () => (await thread.boundingBox())?.height).toBeGreaterThan(200)
})

test('a dark page is dark before the application runs, and the other tabs follow', async ({ context }) => {
  const store = (theme: string) =>
    `localStorage.setItem('theme-storage', '{"state":{"theme":"${theme}"},"version":0}')`
  const isDark = (page: Page) => page.evaluate(() => document.documentElement.classList.contains('dark'))
  const [page, otherTab] = [await context.newPage(), await context.newPage()]
  await otherTab.goto('/login')
  expect(await isDark(otherTab)).toBe(false)

  await page.route('**/*.js', (route) => route.abort())
  await page.goto('/login')
  await page.evaluate(store('dark'))
  await page.reload()
  expect(await isDark(page)).toBe(true)
  await expect.poll(() => isDark(otherTab)).toBe(true)
})

test.describe('in the desktop application', () => {
  /** Runs in the page before its own code, like the shell's. Keeps what the page listens to, and what it asked. */
  const shell = (token: string | null) => `
    window.IS_DESKTOP_APP = true
    window.heard = {}
    window.asked = []
    window.desktopBridge = new Proxy({}, {
      get: (_, name) => {
        if (name === 'then') return undefined
        if (name.startsWith('on')) return (callback) => { heard[name] = callback; return () => {} }
        return async () => {
          asked.push(name)
          return name === 'getAuthToken' ? ${JSON.stringify(token)} : null
        }
      },
    })`

  test('a stored session opens the page that was asked for, and the tray leads on', async ({
    page,
    openDesktopSession,
  }) => {
    await page.addInitScript({ content: shell(await openDesktopSession('owner')) })
    await page.goto('/#/patients')
    await expect(title(page, 'Patients')).toBeVisible()
    await page.evaluate('heard.onTrayOpenSettings("dictate")')
    await expect(page).toHaveURL(/#\/settings\/dictate$/)
  })

  test('without a session the way back stays inside the application', async ({ page }) => {
    await page.addInitScript({ content: shell(null) })
    await page.goto('/#/visits?page=2')
    await opens(page, '/#/login?redirect=/visits?page=2')
  })

  test('a stored session that cannot be read now is still there at the next start', async ({ page }) => {
    const signedInBefore = `localStorage.setItem('auth-storage', '{"state":{"isAuthenticated":true},"version":0}')`
    await page.addInitScript({ content: `${shell(null)};${signedInBefore}` })
    await page.goto('/')
    await expect(page.getByRole('button', { name: 'Sign in via browser' })).toBeVisible()
    expect(await page.evaluate('asked')).not.toContain('deleteAuthToken')
  })

  test('another program that shows the page is sent to the browser', async ({ page }) => {
    await page.addInitScript('window.IS_DESKTOP_APP = true; window.desktopBridge = {}')
    await page.goto('/')
    await expect(title(page, 'Open Halvend in your browser')).toBeVisible()
  })
})

test('the pill of an open session covers no button beside it', async ({ page, control, signIn }) => {
  await control({ set: { path: 'visits/101', value: { status: 'in_progress', duration: 60 } } })
  await signIn('owner')
  await page.setViewportSize({ width: 1100, height: 700 })
  await page.goto('/visits/110')
  await expect(page.getByText(/Paused · 00:01:00/)).toBeVisible()
  await page.getByRole('textbox', { name: 'Edit the note with AI' }).fill('Shorter')
  await page.getByRole('button', { name: 'Save annotation' }).click({ trial: true })

  await page.goto('/chat/?chat=201')
  await page.getByRole('textbox', { name: /Ask about your practice/ }).fill('What is new?')
  await page.getByRole('button', { name: 'Send', exact: true }).click({ trial: true })

  await page.goto('/patients')
  await page.getByRole('button', { name: 'Next page' }).click({ trial: true })
})
