import {
  chromium,
  type BrowserContext,
  type CDPSession,
  type Disposable,
  type LaunchOptions,
  type Page,
  type Worker,
} from '@playwright/test'
import { BROWSER_WITH_SOUND } from '../call-sound.ts'
import { endWatching, forgetDevice } from '../kept-window.ts'

/** Follows from the key in the extension's manifest. */
export const EXTENSION_ID = 'iloioiepelncamgapcndpngimbaljogk'

interface Running {
  context: BrowserContext
  inspector: CDPSession
  /** The application's address. */
  origin: string
  /** A page that has been at the application, and is still in its process. */
  page: Page
  /** That the journey has pages run. */
  scripts: Disposable[]
}

type Launch = Pick<LaunchOptions, 'headless' | 'env'>

/** What a journey gets. */
interface Opened {
  context: BrowserContext
  page: Page
  worker: Worker
  /** A session with the browser itself. */
  inspector: CDPSession
}

/**
 * To start a browser, and to open the application in a page for the first time, is half of a journey's work. So a worker's
 * journeys go through one browser, one after the other. In between it forgets all that a new device doesn't have, and
 * loads the extension anew; one that has lost its extension is closed.
 *
 * What the browser has made of the application's scripts ends with the process that ran them. So the journeys' first page
 * is one and the same, and goes blank by itself: then it stays in its process.
 */
export class KeptBrowser {
  #running: Running | undefined
  #extensionFolder: string
  #launch: Launch

  constructor(extensionFolder: string, launch: Launch) {
    this.#extensionFolder = extensionFolder
    this.#launch = launch
  }

  /** With the extension as it is once its install is over. */
  async open(origin: string): Promise<Opened> {
    const isNew = !this.#running
    this.#running ??= await start(origin, this.#launch)
    const { context, inspector, page } = this.#running
    const started = context.waitForEvent('serviceworker', isExtension)
    await inspector.send('Extensions.loadUnpacked', { path: this.#extensionFolder })
    const worker = await started
    if (isNew) await finishInstall(page, origin)
    return { context, page, worker, inspector }
  }

  async empty(): Promise<void> {
    if (!this.#running) return
    const { context, origin, page, scripts } = this.#running
    const worker = context.serviceWorkers().find(isExtension)
    if (!worker || page.isClosed()) return this.close()
    context.removeAllListeners('page')
    await endWatching(page)
    await Promise.all(scripts.splice(0).map((script) => script.dispose()))
    await page.bringToFront()
    // Also those that the browser has put to sleep and woken.
    await worker.evaluate(async () => {
      const tabs = await chrome.tabs.query({ active: false })
      await chrome.tabs.remove(tabs.flatMap(({ id }) => id ?? []))
    })
    await page.goto(`${origin}/version.json`)
    await page.evaluate(() => sessionStorage.clear())
    await goBlank(page)
    await worker.evaluate(() => chrome.storage.local.clear())
    await forgetDevice(page, origin)
  }

  async close(): Promise<void> {
    await this.#running?.context.close()
    this.#running = undefined
  }
}

const isExtension = (worker: Worker) => worker.url().includes(EXTENSION_ID)

async function start(origin: string, { headless = true, env }: Launch): Promise<Running> {
  const context = await chromium.launchPersistentContext('', {
    ...BROWSER_WITH_SOUND,
    headless,
    env,
    baseURL: origin,
    ignoreDefaultArgs: [...BROWSER_WITH_SOUND.ignoreDefaultArgs, '--disable-extensions'],
    args: [
      // Whether the application's pages may be heard is the browser's decision.
      ...BROWSER_WITH_SOUND.args.filter((arg) => !arg.startsWith('--autoplay-policy')),
      '--force-prefers-reduced-motion',
      '--enable-unsafe-extension-debugging',
    ],
  })
  await context.grantPermissions(['microphone'])
  const inspector = await context.browser()?.newBrowserCDPSession()
  const [page] = context.pages()
  if (!inspector || !page) throw new Error('The browser has no window.')

  const scripts: Disposable[] = []
  collectScripts(context, scripts)
  collectScripts(page, scripts)
  return { context, inspector, origin, page, scripts }
}

function collectScripts(target: Pick<Page, 'addInitScript'>, scripts: Disposable[]) {
  const addInitScript = target.addInitScript.bind(target)
  target.addInitScript = async (...given: Parameters<typeof addInitScript>) => {
    const script = await addInitScript(...given)
    scripts.push(script)
    return script
  }
}

async function goBlank(page: Page) {
  await page.evaluate(() => location.assign('about:blank'))
  await page.waitForURL('about:blank')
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
  await goBlank(page)
}
