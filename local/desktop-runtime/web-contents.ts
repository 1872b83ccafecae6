/*
 * Presents a Playwright page in the form of Electron's web contents. A script that carries the
 * shell's preload code is installed before the page's own scripts run, and what the page says
 * comes back through hearPage to `#hear`. Browser events for navigation, loading and crashes are
 * turned into Electron's events. In the other direction, loading, messages and scripts wait for
 * the `page` promise. A crash puts a new promise there, while the id and the listeners stay.
 */
import { EventEmitter } from 'node:events'
import { readFileSync } from 'node:fs'
import type { MouseInputEvent, WebContents } from 'electron'
import type { CDPSession, Frame, Page } from 'playwright-core'
import { isSoundOn } from './calls.ts'
import { ipcMain } from './ipc-main.ts'
import { hearPage, openPage } from './pages.ts'
import { session } from './session.ts'
import type { StandsFor } from './stands-for.ts'

/**
 * An init script is no module and can't hold the keyword `export`, so only the text after the last
 * one is taken. That rest is used as an expression and called, so the exported function must come
 * last in page-side.js.
 */
const pageSide = readFileSync(new URL('page-side.js', import.meta.url), 'utf8')
  .split('export ')
  .at(-1)

declare global {
  interface Window {
    fromDesktopShell?: (channel: string, values: unknown[]) => void
  }
}

type OpenHandler = (details: { url: string }) => unknown
type Options = {
  preload?: string | undefined
  arguments?: string[] | undefined
  /** A click on the window also reaches its page while another one has the focus. */
  takesFirstClick: boolean
  /** Once, and again for the page that takes a crashed one's place. */
  onOpen: (page: Page) => void
  onPress: () => void
  hasFocus: () => boolean
}

/** One page of the browser. Calls come before the page is there, so each waits for it. */
export class PageContents extends EventEmitter implements StandsFor<WebContents> {
  static all = new Map<number, PageContents>()
  static #lastId = 0
  readonly id = (PageContents.#lastId += 1)
  readonly session = session.defaultSession
  /**
   * Read this anew for each call instead of keeping the page, because `#replacePage` puts another
   * promise here.
   */
  page: Promise<Page>
  /** Again after a crash: the browser's page can't be used any more then. */
  readonly #open: () => Promise<Page>
  #isCrashed = false
  #client: CDPSession | undefined
  #openHandler: OpenHandler | undefined
  /**
   * Kept here because getURL answers without waiting. It is also the address that a crashed page's
   * successor loads.
   */
  #url = ''
  #isLoading = false
  /** The shell itself chose the address that loads. */
  #isSent = false
  #isDestroyed = false
  #areDevToolsOpen = false

  constructor({ preload, arguments: argv = [], takesFirstClick, onPress, onOpen, hasFocus }: Options) {
    super()
    PageContents.all.set(this.id, this)
    const bridgeScript = preload ? readFileSync(preload, 'utf8') : ''
    const page = { process: { platform: process.platform, argv, env: {} }, takesFirstClick }
    // The preload becomes the body of a function, with `module`, `exports`, `require` and
    // `process` as its parameters. The line break before the closing brace keeps a `//` comment at
    // the preload's end from swallowing that brace.
    const beforePage = `(${pageSide})((module, exports, require, process) => {${bridgeScript}\n}, ${JSON.stringify(page)})`
    // The order matters: listener, script and observers are in place before the promise resolves,
    // so `load` can't navigate a page that nobody hears yet.
    this.#open = async () => {
      const page = await openPage()
      hearPage(page, (frame, kind, channel, values) => {
        if (kind === 'pressed') return onPress()
        return kind === 'has-focus' ? hasFocus() : this.#hear(frame, kind, channel, values)
      })
      await page.addInitScript(beforePage)
      await this.#observe(page)
      onOpen(page)
      return page
    }
    this.page = this.#open()
    // A page destroyed while it opens may fail, and that is not worth a report.
    this.page.catch((error) => this.#isDestroyed || console.error(error))
  }

  /**
   * What `channel` means depends on the kind: the address for `open-window`, the permission's name
   * for `may-use`, and a real channel for ipcMain. Permissions are judged by the address of the
   * frame that asks, which may be an embedded one. Kinds without a branch of their own are emitted
   * as one-way messages.
   */
  #hear(frame: Frame, kind: string, channel: string, values: unknown[]): unknown {
    if (kind === 'open-window') return this.#openHandler?.({ url: channel })
    if (kind === 'may-use') return this.session.allows(this, channel, frame.url())
    if (kind === 'may-capture') return this.session.captures(this, frame.url())
    if (kind === 'is-sound-on') return isSoundOn()
    const senderFrame = { url: frame.url(), parent: null }
    const event = { sender: this, senderFrame, frameId: 1, processId: this.id }
    return kind === 'invoke'
      ? ipcMain.answer(channel, event, values)
      : ipcMain.emit(channel, event, ...values)
  }

  async #observe(page: Page): Promise<void> {
    const client = await page.context().newCDPSession(page)
    this.#client = client
    await client.send('Page.enable')
    const { frameTree } = await client.send('Page.getFrameTree')
    // Several events below come for embedded frames too; this id tells the main frame's apart.
    const mainFrame = frameTree.frame.id
    client.on('Page.frameNavigated', ({ frame }) => {
      // Embedded frames have a parent. The blank page is skipped so that it neither counts as a
      // navigation nor replaces the remembered address.
      if (frame.parentId || frame.url === 'about:blank') return
      this.#url = frame.url
      this.emit(
        'did-start-navigation',
        { url: frame.url, isSameDocument: false, isMainFrame: true },
        frame.url,
        false,
        true,
      )
      this.emit('did-navigate', {}, frame.url, 200, 'OK')
    })
    client.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      if (frameId !== mainFrame) return
      this.#url = url
      this.emit('did-start-navigation', { url, isSameDocument: true, isMainFrame: true }, url, true, true)
      this.emit('did-navigate-in-page', {}, url, true)
    })
    // A page's own wish to leave can be refused; what the shell loads itself cannot.
    await client.send('Fetch.enable', { patterns: [{ resourceType: 'Document', requestStage: 'Request' }] })
    client.on('Fetch.requestPaused', ({ requestId, frameId, request }) => {
      // When a person clicks a link, `#isSent` is false and `will-navigate` is emitted; if a
      // listener prevents it, the request fails as aborted. During `load` or `reload` nobody is
      // asked, nor for embedded frames.
      const isWish = frameId === mainFrame && !this.#isSent
      const isAllowed = !isWish || this.#allows('will-navigate', request.url)
      // A paused request waits until it is continued or failed, so both outcomes need an answer.
      const answer = isAllowed
        ? client.send('Fetch.continueRequest', { requestId })
        : client.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
      answer.catch(() => undefined) // the page may have gone
    })
    page.on('domcontentloaded', () => this.emit('dom-ready', {}))
    client.on('Page.frameStartedLoading', ({ frameId }) => {
      if (frameId === mainFrame) this.#isLoading = true
    })
    // A page that only changes its own address loads nothing: no "load" follows there.
    client.on('Page.frameStoppedLoading', ({ frameId }) => {
      if (frameId === mainFrame) this.#isLoading = false
    })
    page.on('load', () => {
      this.#isLoading = false
      this.emit('did-finish-load')
    })
    page.on('crash', () => {
      this.#isCrashed = true
      this.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 5 })
    })
    // The browser's own popup is closed at once; a page's wish for a window reaches the shell as
    // `open-window`.
    page.on('popup', (popup) => void popup.close())
    if (process.env.DESKTOP_PAGE_LOG) {
      page.on('console', (message) => console.log(`[${page.url()}] ${message.text()}`))
      page.on('pageerror', (error) => console.log(`[${page.url()}]`, error))
    }
  }

  /**
   * emit runs its listeners before it returns, so preventDefault counts only when called
   * synchronously. A listener that calls it after an await comes too late.
   */
  #allows(event: string, url: string): boolean {
    let isAllowed = true
    this.emit(event, { url, isMainFrame: true, preventDefault: () => void (isAllowed = false) }, url)
    return isAllowed
  }

  async load(url: string): Promise<void> {
    // Set before the wait, so isLoading is true as soon as `load` is called.
    this.#isLoading = true
    const page = await this.page
    this.#isSent = true
    try {
      await page.goto(url)
    } catch (error) {
      // Closing the page breaks off its navigation. After `destroy` that is expected, so it is
      // neither emitted nor thrown.
      if (this.#isDestroyed) return
      this.emit('did-fail-load', {}, -2, String(error), url, true)
      throw error
    } finally {
      // Cleared after a failure too, or the page's later wishes to leave would pass unasked.
      this.#isSent = false
    }
  }

  reload = (): void => {
    if (this.#isCrashed) {
      this.#replacePage()
      return
    }
    // Marks the navigation as the shell's own, so it passes without `will-navigate`.
    this.#isSent = true
    void this.page
      .then((page) => page.reload())
      .catch(console.error)
      .finally(() => void (this.#isSent = false))
  }

  /**
   * The new promise is in place before `load` runs, so `load` waits for the new page and not for
   * the crashed one. The old page is closed on the side, and a failure there changes nothing.
   */
  #replacePage(): void {
    const crashed = this.page
    this.page = this.#open()
    this.#isCrashed = false
    void this.load(this.#url).catch(console.error)
    void crashed.then((page) => page.close()).catch(() => undefined)
  }

  /**
   * The inner function runs in the page and can't see variables of this process, so channel and
   * values are handed over as its argument. A page without `fromDesktopShell` drops the message.
   */
  send = (channel: string, ...values: unknown[]): void => {
    void this.page
      .then((page) =>
        page.evaluate(
          ([channel, values]) => {
            window.fromDesktopShell?.(channel, values)
          },
          [channel, values] as const,
        ),
      )
      .catch(() => undefined) // a page that leaves or is gone hears nothing
  }

  executeJavaScript = async (code: string): Promise<unknown> => (await this.page).evaluate(code)

  sendInputEvent = (event: MouseInputEvent): void => {
    // A leaving pointer is sent as a move to -1, -1, just outside the page. Events other than
    // moving and leaving end at the next line.
    const { x, y } = event.type === 'mouseLeave' ? { x: -1, y: -1 } : event
    if (event.type !== 'mouseMove' && event.type !== 'mouseLeave') return
    void this.#client?.send('Input.dispatchMouseEvent', { type: 'mouseMoved', x, y }).catch(() => undefined)
  }

  setWindowOpenHandler = (handler: OpenHandler): void => void (this.#openHandler = handler)
  getURL = () => this.#url
  getTitle = () => ''
  isLoading = () => this.#isLoading
  isLoadingMainFrame = () => this.#isLoading
  isDestroyed = () => this.#isDestroyed
  isCrashed = () => this.#isCrashed
  setBackgroundThrottling = () => {}
  setAudioMuted = () => {}
  focus = () => {}
  openDevTools = () => void (this.#areDevToolsOpen = true)
  closeDevTools = () => void (this.#areDevToolsOpen = false)
  isDevToolsOpened = () => this.#areDevToolsOpen
  toggleDevTools = () => void (this.#areDevToolsOpen = !this.#areDevToolsOpen)

  /**
   * The flag is set first, so that a load cut off by closing ends quietly. The entry leaves the
   * map before `destroyed` is emitted, so listeners no longer find it there. A page that is still
   * opening is closed once it is there.
   */
  destroy(): void {
    this.#isDestroyed = true
    PageContents.all.delete(this.id)
    this.emit('destroyed')
    void this.page.then((page) => page.close()).catch(() => undefined)
  }
}

export const webContents = {
  // A new array, so destroying contents while going through it skips none.
  getAllWebContents: () => [...PageContents.all.values()],
  fromId: (id: number) => PageContents.all.get(id),
}
