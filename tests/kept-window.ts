import type { Browser, BrowserContext, Page } from '@playwright/test'

/** What a journey may do to its window that nothing takes back. */
const LASTING = ['addInitScript', 'exposeFunction', 'exposeBinding', 'routeWebSocket', 'grantPermissions']
const LASTING_ON_PAGE = ['setViewportSize', 'emulateMedia', 'addLocatorHandler']
const LASTING_ON_CLOCK = ['install', 'setFixedTime', 'setSystemTime', 'pauseAt']

/**
 * To open the product in a new window is three times the work of opening it where it has been open before. So a worker's
 * journeys go through one window, one after the other. In between it forgets all that a new device doesn't have; one to
 * which something lasting was done is closed.
 */
export class KeptWindow {
  #context: BrowserContext | undefined
  #page: Page | undefined
  #device = ''
  #isWornOut = false

  /** `device` names what the window was made with: others get one of their own. */
  async open(browser: Browser, device: string, prepare: (context: BrowserContext) => Promise<void>) {
    if (this.#context && this.#device === device) return this.#context
    await this.close()
    const context = await browser.newContext()
    await prepare(context)
    const page = await context.newPage()
    this.#noticeCalls(context, LASTING)
    this.#noticeCalls(page, [...LASTING, ...LASTING_ON_PAGE])
    this.#noticeCalls(page.clock, LASTING_ON_CLOCK)
    // Over the page of such a link stays the browser's question whether another program may open it.
    context.on('request', (request) => (this.#isWornOut ||= !/^(https?|data|blob):/.test(request.url())))
    this.#context = context
    this.#page = page
    this.#device = device
    this.#isWornOut = false
    return context
  }

  pageOf(context: BrowserContext): Page | undefined {
    return context === this.#context ? this.#page : undefined
  }

  async empty(origin: string): Promise<void> {
    const [context, page] = [this.#context, this.#page]
    if (!context || !page || this.#isWornOut || page.isClosed()) return this.close()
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
    await Promise.all([context, page].map((one) => one.unrouteAll({ behavior: 'ignoreErrors' })))
    await context.setOffline(false)
    const others = context.pages().filter((other) => other !== page)
    await Promise.all(others.map((other) => other.close()))
    // It stays at the product's address: only so the browser keeps what it has made of the scripts.
    await page.goto(`${origin}/site/terms`)
    await page.mouse.move(0, 0)
    await page.evaluate(() => {
      sessionStorage.clear()
      window.name = ''
    })
    await context.clearCookies()
    const inspector = await context.newCDPSession(page)
    await inspector.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' })
    await inspector.send('Page.resetNavigationHistory')
    await inspector.detach()
  }

  async close(): Promise<void> {
    await this.#context?.close()
    this.#context = undefined
  }

  #noticeCalls(target: object, names: string[]) {
    for (const name of names) {
      const act: unknown = Reflect.get(target, name)
      if (typeof act !== 'function') continue
      Reflect.set(target, name, (...given: unknown[]) => {
        this.#isWornOut = true
        return Reflect.apply(act, target, given)
      })
    }
  }
}
