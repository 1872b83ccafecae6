import type { Browser, BrowserContext, Disposable, Page, ViewportSize } from '@playwright/test'

/** What a journey may do to its window that nothing takes back. */
const LASTING = ['routeWebSocket', 'addLocatorHandler']
const LASTING_ON_CLOCK = ['install', 'setFixedTime', 'setSystemTime', 'pauseAt']
/** What gives back a handle that ends it. */
const ENDABLE = ['addInitScript', 'exposeFunction', 'exposeBinding']

/**
 * To open the product in a new window is three times the work of opening it where it has been open before. So a worker's
 * journeys go through one window, one after the other. In between it forgets all that a new device doesn't have; one to
 * which something lasting was done is closed.
 */
export class KeptWindow {
  #context: BrowserContext | undefined
  #page: Page | undefined
  #device = ''
  #size: ViewportSize | null = null
  #isWornOut = false
  #toEnd: unknown[] = []

  /** `device` names what the window was made with: others get one of their own. */
  async open(browser: Browser, device: string, prepare: (context: BrowserContext) => Promise<void>) {
    if (this.#context && this.#device === device) return this.#context
    await this.close()
    const context = await browser.newContext()
    await prepare(context)
    const page = await context.newPage()
    const wearOut = () => (this.#isWornOut = true)
    noticeCalls(context, LASTING, wearOut)
    noticeCalls(page, LASTING, wearOut)
    noticeCalls(page.clock, LASTING_ON_CLOCK, wearOut)
    for (const target of [context, page]) noticeCalls(target, ENDABLE, (handle) => this.#toEnd.push(handle))
    context.on('serviceworker', wearOut)
    page.on('crash', wearOut)
    // Over the page of such a link stays the browser's question whether another program may open it.
    context.on('request', (request) => {
      if (!/^(https?|data|blob):/.test(request.url())) wearOut()
    })
    this.#context = context
    this.#page = page
    this.#device = device
    this.#size = page.viewportSize()
    this.#isWornOut = false
    this.#toEnd = []
    return context
  }

  pageOf(context: BrowserContext): Page | undefined {
    return context === this.#context ? this.#page : undefined
  }

  async empty(origin: string): Promise<void> {
    const [context, page] = [this.#context, this.#page]
    if (!context || !page || this.#isWornOut || page.isClosed()) return this.close()
    await endWatching(page)
    for (const handle of await Promise.all(this.#toEnd.splice(0))) if (canEnd(handle)) await handle.dispose()
    await context.clearPermissions()
    await page.emulateMedia({ media: null, colorScheme: 'light', reducedMotion: 'reduce' })
    if (this.#size) await page.setViewportSize(this.#size)
    const others = context.pages().filter((other) => other !== page)
    await Promise.all(others.map((other) => other.close()))
    // It stays at the product's address: only so the browser keeps what it has made of the scripts.
    await page.goto(`${origin}/site/terms`)
    await page.mouse.move(0, 0)
    await page.evaluate(() => {
      sessionStorage.clear()
      window.name = ''
    })
    await forgetDevice(page, origin)
  }

  async close(): Promise<void> {
    await this.#context?.close()
    this.#context = undefined
  }
}

/** Ends what a journey listens to and answers itself, and gives the network back. */
export async function endWatching(page: Page): Promise<void> {
  for (const event of [
    'dialog',
    'request',
    'response',
    'websocket',
    'console',
    'pageerror',
    'download',
    'popup',
  ])
    page.removeAllListeners(event)
  const context = page.context()
  await Promise.all([context, page].map((one) => one.unrouteAll({ behavior: 'ignoreErrors' })))
  await context.setOffline(false)
}

/** Takes from a page what a new device doesn't have. */
export async function forgetDevice(page: Page, origin: string): Promise<void> {
  const context = page.context()
  await context.clearCookies()
  const inspector = await context.newCDPSession(page)
  await inspector.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' })
  await inspector.send('Page.resetNavigationHistory')
  await inspector.detach()
}

const canEnd = (handle: unknown): handle is Disposable =>
  typeof handle === 'object' && handle !== null && 'dispose' in handle

function noticeCalls(target: object, names: string[], notice: (result: unknown) => void) {
  for (const name of names) {
    const act: unknown = Reflect.get(target, name)
    if (typeof act !== 'function') continue
    Reflect.set(target, name, (...given: unknown[]) => {
      const result: unknown = Reflect.apply(act, target, given)
      notice(result)
      return result
    })
  }
}
