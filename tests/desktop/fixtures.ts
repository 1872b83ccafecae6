import { mkdtempSync, rmSync } from 'node:fs'
import { resolve } from 'node:path'
import { chromium, type Browser, type Page } from '@playwright/test'
import type { WindowState } from '../../local/desktop-runtime/browser-window.ts'
import {
  type Application,
  launchApplication,
  type LaunchOptions,
} from '../../local/desktop-runtime/launch.ts'
import type { SystemState } from '../../local/desktop-runtime/system.ts'
import { stageApplication } from '../../scripts/desktop/stage.ts'
import { expect, pressAsAHand, test as base, usedDevice } from '../fixtures.ts'

export { expect }

export type WindowKind = 'main' | 'toast' | 'dictate' | 'widget'

type DesktopOptions = {
  /** The operating system that the shell finds. */
  platform: NodeJS.Platform
  /** What differs from a usual machine when the application starts. */
  system: Partial<SystemState>
  /** Whether a page that crashes takes the other windows with it, which the real platform prevents. */
  hasSharedProcess: boolean
  /** Settings of the shell beside those that lead to the local services. */
  settings: Record<string, string>
}

type WithDesktop = DesktopOptions & { desktop: Desktop }

/** Journeys through the desktop application. It starts signed out, on a machine that never had it. */
export const test = base.extend<WithDesktop, { applicationFolder: string }>({
  applicationFolder: [
    // oxlint-disable-next-line no-empty-pattern -- the runner reads the parameter's form
    async ({}, provide) => {
      const folder = mkdtempSync(resolve('.cache/desktop-'))
      await stageApplication(folder)
      await provide(folder)
      rmSync(folder, { recursive: true, force: true })
    },
    { scope: 'worker' },
  ],
  platform: ['darwin', { option: true }],
  system: [{}, { option: true }],
  hasSharedProcess: [true, { option: true }],
  settings: [{}, { option: true }],
  desktop: async (
    {
      applicationFolder,
      baseURL,
      openDesktopSession,
      launchOptions,
      headless,
      platform,
      system,
      hasSharedProcess,
      settings,
    },
    provide,
  ) => {
    const home = mkdtempSync(resolve('.cache/desktop-home-'))
    const options: LaunchOptions = {
      folder: applicationFolder,
      home,
      platform,
      system,
      isHeadless: headless,
      browserArguments: launchOptions.args,
      hasSharedProcess,
      initScript: usedDevice,
      settings: {
        DESKTOP_START_URL: `${baseURL}`,
        WEB_LOGIN_URL: `${baseURL}/login`,
        UPDATE_SITE_URL: `${baseURL}`,
        ...settings,
      },
    }
    const desktop = new Desktop(options, openDesktopSession)
    await desktop.start()
    await provide(desktop)
    await desktop.end()
    // The browser's last processes may still write there.
    rmSync(home, { recursive: true, force: true, maxRetries: 20 })
  },
})

/** The shell takes what a page says in order: with this answer it knows all that the page said before. */
export const untilShellKnows = (page: Page) => page.evaluate(() => window.desktopBridge?.getAppVersion())

export class Desktop {
  #application: Application | undefined
  #browser: Browser | undefined

  constructor(
    private readonly options: LaunchOptions,
    private readonly openSession: (name: string) => Promise<string>,
  ) {}

  async start(): Promise<void> {
    this.#application = await launchApplication(this.options)
    // A page that closes meanwhile, as the splash does, breaks the connection. After a restart the old address may stand.
    await expect(async () => {
      this.#browser = await chromium.connectOverCDP(await this.call<string>('browser.address'))
    }).toPass()
  }

  /** Acts on the machine: `local/desktop-runtime/README.md` lists what there is. */
  call<T = unknown>(name: string, ...values: unknown[]): Promise<T> {
    if (!this.#application) throw new Error('The application has not been started.')
    return this.#application.call<T>(name, ...values)
  }

  /** The page that a window shows. */
  async page(kind: WindowKind): Promise<Page> {
    const find = () =>
      this.#browser
        ?.contexts()[0]
        ?.pages()
        .find((page) => kindOf(page.url()) === kind)
    await expect.poll(find, { message: `the ${kind} window's page` }).toBeTruthy()
    const page = find()!
    pressAsAHand(page)
    return page
  }

  /** The widget's page, once cards come there and not to the toast window. */
  async widget(): Promise<Page> {
    await expect.poll(() => this.window('widget')).toMatchObject({ isVisible: true })
    const page = await this.page('widget')
    await expect(page.getByRole('button', { name: /^Halvend/ })).toBeVisible()
    await untilShellKnows(page)
    return page
  }

  /** The page that hears dictations, once it does: a press before that does nothing. */
  async dictation(): Promise<Page> {
    const page = await this.page('dictate')
    await expect(page.locator('#root > *')).toBeAttached()
    await expect.poll(() => this.window('dictate')).toMatchObject({ isLoading: false })
    await untilShellKnows(page)
    return page
  }

  /** Looks for an update, unless the application does so by itself just now, and waits until it can be installed. */
  async fetchUpdate(): Promise<void> {
    await expect(async () => {
      await this.call('tray.rightClick')
      const items = await this.call<string[]>('tray.read')
      if (items.includes('Check for Updates')) await this.call('tray.choose', 'Check for Updates')
      expect(items).toContain('Restart to Update')
    }).toPass()
  }

  /** Ends a main window's page as a fault in it would. Gives the one that the shell puts in its place. */
  async crash(page: Page): Promise<Page> {
    const isReplaced = new Promise((resolve) => page.once('close', resolve))
    await page.goto('chrome://crash').catch(() => undefined)
    await isReplaced
    return this.page('main')
  }

  /** Where a window stands, whether it has loaded, shows, has the focus and takes the mouse. */
  async window(kind: WindowKind): Promise<WindowState | undefined> {
    const windows = await this.call<WindowState[]>('windows.list')
    return windows.find(({ url }) => kindOf(url) === kind)
  }

  system = () => this.call<SystemState>('system.read')

  /** Presses a button of the question that stands open, once there is one, and gives that question. */
  async answer(button: string): Promise<unknown> {
    let question: unknown
    await expect(async () => {
      question = await this.call('dialog.choose', button)
    }).toPass()
    return question
  }

  /** Signs the application in as its sign-in page would, and opens the main window anew. */
  async signIn(name: string): Promise<Page> {
    const page = await this.page('main')
    await page.evaluate((token) => window.desktopBridge?.storeAuthToken(token), await this.openSession(name))
    await page.reload()
    return page
  }

  /** Another launch while the application runs, as a link or a second click makes it. Gives its exit code. */
  async launchAgain(...given: string[]): Promise<number> {
    const second = await launchApplication({ ...this.options, arguments: given })
    return second.ended
  }

  /** Waits until the application has ended by itself. */
  ended = () => this.#application?.ended

  async end(): Promise<void> {
    if (!this.#application?.isRunning()) return
    await this.call('app.exit')
    await this.#application.ended
  }

  async restart(): Promise<void> {
    await this.end()
    await this.start()
  }
}

function kindOf(address: string): WindowKind | undefined {
  const page = URL.parse(address) // a window that was just opened has no address yet
  const overlay = (['toast', 'dictate', 'widget'] as const).find((kind) => page?.searchParams.has(kind))
  return (
    overlay ??
    (page?.protocol.startsWith('http') || address.includes('/dist/index.html') ? 'main' : undefined)
  )
}
