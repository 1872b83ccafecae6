import {
  expect,
  test as base,
  type BrowserContext,
  type ConsoleMessage,
  type Locator,
  type Page,
} from '@playwright/test'
import { findUserByEmail } from '../local/core/people/accounts.ts'
import { openBearerSession } from '../local/core/people/sessions.ts'
import { startServices } from '../local/services.ts'
import { KeptWindow } from './kept-window.ts'
import { forgetYoungerFunctions } from './older-browser.ts'

type Services = Awaited<ReturnType<typeof startServices>>

/** What a journey does to its own practice, as `POST /__local` takes it. */
type Control = (...operations: object[]) => Promise<unknown[]>

type Journey = {
  /** Whether people find the announcement of new features, as on a new device, or have closed it before. */
  hasNews: boolean
  /** Whether the first session start asks for notifications, as on a new device, or did so before. */
  asksForNotifications: boolean
  /** Whether a call's first session explains how its tab is shared, as on a new device, or the browser asks at once. */
  explainsTabSharing: boolean
  /** Signs the page in at once, without the forms, or the page of somebody else. */
  signIn: (name: string, on?: Page) => Promise<void>
  /** A session of the desktop application, as its shell keeps it. */
  openDesktopSession: (name: string) => Promise<string>
  control: Control
  /** Entries of the services' log: mails, requests, events, socket messages. */
  log: (query?: string) => Promise<LogEntry[]>
}

export type LogEntry = { at: string; kind: string } & Record<string, unknown>

/** Each worker has local services with the built pages of its own; each test starts in a fresh practice. */
export const test = base.extend<Journey, { services: Services; keptWindow: KeptWindow }>({
  services: [
    // oxlint-disable-next-line no-empty-pattern -- the runner reads the parameter's form
    async ({}, provide) => {
      const services = await startServices({ web: 'dist/preview' })
      await provide(services)
      await services.close()
    },
    { scope: 'worker' },
  ],
  // oxlint-disable-next-line no-empty-pattern -- the runner reads the parameter's form
  keptWindow: [async ({}, provide) => provide(new KeptWindow()), { scope: 'worker' }],
  baseURL: async ({ services }, provide) => {
    services.world.reset('demo')
    await provide(services.world.origin)
  },
  hasNews: [false, { option: true }],
  asksForNotifications: [false, { option: true }],
  explainsTabSharing: [false, { option: true }],
  context: async (
    {
      browser,
      keptWindow,
      baseURL,
      viewport,
      permissions,
      isMobile,
      hasNews,
      asksForNotifications,
      explainsTabSharing,
    },
    provide,
  ) => {
    const device = { hasNews, asksForNotifications, explainsTabSharing }
    const kind = JSON.stringify({ viewport, isMobile, ...device })
    const context = await keptWindow.open(browser, kind, async (made) => {
      await prepareDevice(made, device)
      await made.addInitScript(stayAtPage)
      made.on('page', (page) => void letNoticesGo(page))
    })
    if (permissions) await context.grantPermissions(permissions)
    const breaches: string[] = []
    const noteBreach = (message: ConsoleMessage) => {
      if (message.text().includes('Content Security Policy')) breaches.push(message.text())
    }
    context.on('console', noteBreach)
    await provide(context)
    context.off('console', noteBreach)
    await keptWindow.empty(`${baseURL}`)
    expect(breaches).toEqual([])
  },
  page: async ({ context, keptWindow }, provide) =>
    provide(keptWindow.pageOf(context) ?? (await context.newPage())),
  signIn: async ({ page, baseURL }, provide) => {
    await provide((name, on = page) => signIn(on, `${baseURL}`, name))
  },
  openDesktopSession: async ({ services }, provide) => {
    await provide(async (name) => {
      const user = findUserByEmail(services.world, `${name}@demo.example`)
      if (!user) throw new Error(`Nobody is called "${name}".`)
      return openBearerSession(services.world, user.id)
    })
  },
  control: async ({ baseURL }, provide) => {
    await provide(async (...operations) => {
      const answer = await fetch(`${baseURL}/__local`, { method: 'POST', body: JSON.stringify(operations) })
      if (!answer.ok) throw new Error(await answer.text())
      const results: unknown[] = await answer.json()
      return results
    })
  },
  log: async ({ baseURL }, provide) => {
    await provide(async (query = '') => {
      const answer = await fetch(`${baseURL}/__local/log?${query}`)
      const entries: LogEntry[] = await answer.json()
      return entries
    })
  },
})

export { expect }

type Device = Pick<Journey, 'hasNews' | 'asksForNotifications' | 'explainsTabSharing'>

export async function prepareDevice(
  context: BrowserContext,
  { hasNews, asksForNotifications, explainsTabSharing }: Device,
) {
  context.on('page', pressAsAHand)
  context.pages().forEach(pressAsAHand)
  await context.addInitScript(holdSpinners)
  await context.addInitScript(forgetYoungerFunctions)
  if (!hasNews) await context.addInitScript(closeNews)
  if (!asksForNotifications) await context.addInitScript(answerNotificationPrompt)
  if (!explainsTabSharing) await context.addInitScript(hideShareInstructions)
}

/** A hand holds a button for a tenth of a second, and the page goes on meanwhile. */
const PRESS_MS = 80

/** For all pages of this process, whatever opened them: they share what presses. */
export function pressAsAHand(page: Page) {
  const pointer: Pick<Locator, 'click'> = Object.getPrototypeOf(page.locator('html'))
  if (Object.hasOwn(pointer, 'isHand')) return
  const { click } = pointer
  const press: typeof click = function (this: Locator, options) {
    return click.call(this, { delay: PRESS_MS, ...options })
  }
  Object.assign(pointer, { click: press, isHand: true })
}

/**
 * A notice stays for as long as the mouse rests on it, and covers what lies below. Before each step of a journey the
 * mouse leaves it, as a person's would.
 */
const letNoticesGo = (page: Page) =>
  page
    .addLocatorHandler(
      page.locator('[data-sonner-toast][data-expanded=true]').first(),
      () => page.mouse.move(0, 0),
      { noWaitAfter: true },
    )
    .catch(() => {}) // a window that closes at once

/** For pages that another process opens: a device that has seen all of this before. */
export const usedDevice = [holdSpinners, closeNews, answerNotificationPrompt, hideShareInstructions]
  .map((script) => `(${script.toString()})();`)
  .join('\n')

/**
 * What waits for its time does not happen, however long the next steps take, until `page.clock.resume()`. The page has
 * its clock from `page.clock.install()`.
 */
export async function stopClock(page: Page) {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 30_000)
}

/** Runs in the page before its own code. What turns while somebody waits would be drawn sixty times a second. */
function holdSpinners() {
  const styles = new CSSStyleSheet()
  styles.replaceSync('* { animation-timing-function: step-end !important }')
  document.adoptedStyleSheets.push(styles)
}

/**
 * Runs in the page before its own code. The first touch after a rest reads anew what the page shows, and on a busy machine
 * each step comes after a rest: what a journey was about to press went away under its hand. So somebody is always there.
 */
function stayAtPage() {
  setInterval(() => dispatchEvent(new Event('pointermove')), 5_000)
}

/** Runs in the page before its own code. */
function closeNews() {
  const seen = { seenUpdateId: 'aiAssistant', firstSeenAt: null }
  const seenByUser = Object.fromEntries(Array.from({ length: 100 }, (_, userId) => [userId, seen]))
  localStorage.setItem('new-features-storage', JSON.stringify({ state: { seenByUser }, version: 1 }))
}

/** Runs in the page before its own code. */
function answerNotificationPrompt() {
  localStorage.setItem('session-start-notification-prompt-shown', '1')
}

/** Runs in the page before its own code. */
function hideShareInstructions() {
  const state = { hasHiddenMeetingShareInstructions: true }
  localStorage.setItem(
    'ui-storage',
    localStorage.getItem('ui-storage') ?? JSON.stringify({ state, version: 0 }),
  )
}

/** Runs in the page: makes it one of the few whose every step is traced and recorded. */
export function drawEveryLot() {
  const { random } = Math
  Math.random = () => random() / 20
}

async function signIn(page: Page, address: string, name: string): Promise<void> {
  const answer = await page.request.post(`${address}/api/auth/dev-login`, {
    data: { email: `${name}@demo.example`, client_type: 'web' },
  })
  if (!answer.ok()) throw new Error(`${name} could not sign in: ${await answer.text()}`)
}
