import {
  chromium,
  type BrowserContext,
  type CDPSession,
  type Disposable,
  type Page,
  type Worker,
} from '@playwright/test'
import { BROWSER_WITH_SOUND } from '../call-sound.ts'

/** Follows from the key in the extension's manifest. */
export const EXTENSION_ID = 'iloioiepelncamgapcndpngimbaljogk'

interface Running {
  context: BrowserContext
  inspector: CDPSession
  /** The application's address. */
  origin: string
  /** Keeps the process of the application's pages. */
  blankPage: Page
  /** That the journey has every page run. */
  scripts: Disposable[]
}

/**
 * To start a browser, and to open the application in it for the first time, is half of a journey's work. So a worker's
 * journeys go through one browser, one after the other. In between it forgets all that a new device doesn't have, and
 * loads the extension anew; one that has lost its extension is closed.
 *
 * What the browser has made of the application's scripts ends with the process that ran them. Here all of the
 * application's pages share one, and a blank page that it has opened keeps it.
 */
export class KeptBrowser {
  #running: Running | undefined
  #extensionFolder: string
  #headless: boolean | undefined

  constructor(extensionFolder: string, headless: boolean | undefined) {
    this.#extensionFolder = extensionFolder
    this.#headless = headless
  }

  /** With the extension as it is once its install is over. */
  async open(origin: string): Promise<{ context: BrowserContext; worker: Worker }> {
    const isNew = !this.#running
    this.#running ??= await start(origin, this.#headless)
    const { context, inspector, blankPage } = this.#running
    const started = context.waitForEvent('serviceworker', isExtension)
    await inspector.send('Extensions.loadUnpacked', { path: this.#extensionFolder })
    const worker = await started
    if (isNew) await finishInstall(blankPage, origin)
    return { context, worker }
  }

  async empty(): Promise<void> {
    if (!this.#running) return
    const { context, origin, blankPage, scripts } = this.#running
    context.removeAllListeners('page')
    await context.setOffline(false)
    await context.unrouteAll({ behavior: 'ignoreErrors' })
    await Promise.all(scripts.splice(0).map((script) => script.dispose()))
    const others = context.pages().filter((page) => page !== blankPage)
    await Promise.all(others.map((page) => page.close()))
    const worker = context.serviceWorkers().find(isExtension)
    if (!worker) return this.close()
    await worker.evaluate(() => chrome.storage.local.clear())
    await context.clearCookies()
    const storage = await context.newCDPSession(blankPage)
    await storage.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' })
    await storage.detach()
  }

  async close(): Promise<void> {
    await this.#running?.context.close()
    this.#running = undefined
  }
}

const isExtension = (worker: Worker) => worker.url().includes(EXTENSION_ID)

async function start(origin: string, headless = true): Promise<Running> {
  const context = await chromium.launchPersistentContext('', {
    ...BROWSER_WITH_SOUND,
    headless,
    baseURL: origin,
    ignoreDefaultArgs: [...BROWSER_WITH_SOUND.ignoreDefaultArgs, '--disable-extensions'],
    args: [
      // Whether the application's pages may be heard is the browser's decision.
      ...BROWSER_WITH_SOUND.args.filter((arg) => !arg.startsWith('--autoplay-policy')),
      '--force-prefers-reduced-motion',
      '--process-per-site',
      '--enable-unsafe-extension-debugging',
      // Lets the browser hand out a tab's sound without a real click on the toolbar, which no script can do.
      `--allowlisted-extension-id=${EXTENSION_ID}`,
    ],
  })
  await context.grantPermissions(['microphone'])
  const inspector = await context.browser()?.newBrowserCDPSession()
  const [blankPage] = context.pages()
  if (!inspector || !blankPage) throw new Error('The browser has no window.')

  const scripts: Disposable[] = []
  const addInitScript = context.addInitScript.bind(context)
  context.addInitScript = async (...given: Parameters<typeof addInitScript>) => {
    const script = await addInitScript(...given)
    scripts.push(script)
    return script
  }
  return { context, inspector, origin, blankPage, scripts }
}

/** Right after its install the extension greets the first page that connects, or soon opens one. Here that is over. */
async function finishInstall(page: Page, origin: string) {
  const opened = new Promise<Page>((resolve) => void page.context().once('page', resolve))
  await page.goto(`${origin}/version.json`)
  const greeted = page.evaluate(
    (id) =>
      new Promise<void>((resolve) => {
        chrome.runtime.connect(id).onMessage.addListener(({ type }: { type: string }) => {
          if (type === 'extension-installed') resolve()
        })
      }),
    EXTENSION_ID,
  )
  const welcome = await Promise.race([greeted, opened])
  await welcome?.close()
  page.context().removeAllListeners('page')
  // Only where the page itself goes it stays in its process.
  await page.evaluate(() => location.assign('about:blank'))
  await page.waitForURL('about:blank')
}
