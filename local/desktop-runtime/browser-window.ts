/*
 * Plays the part of Electron's `BrowserWindow` on top of a browser page. Methods change the
 * window's own state synchronously and emit their events, while the page follows later through
 * `#arrange`, which waits until it is there. The focus is one static slot shared by all windows,
 * so giving it to one takes it from another. Closing works in both directions: `destroy` ends the
 * page, and a page that closes destroys its window.
 */
import { EventEmitter } from 'node:events'
import { pathToFileURL } from 'node:url'
import type {
  BrowserWindow as RealWindow,
  BrowserWindowConstructorOptions,
  LoadFileOptions,
  Rectangle,
} from 'electron'
import type { Page } from 'playwright-core'
import { app } from './app.ts'
import { addControls } from './controls.ts'
import { nativeTheme } from './native-theme.ts'
import { showOnScreen } from './on-screen.ts'
import { readOptions } from './options.ts'
import { system } from './system.ts'
import { PageContents } from './web-contents.ts'
import type { StandsFor } from './stands-for.ts'

/** A window is a page of the browser; where it stands, whether it shows and takes the mouse is kept beside it. */
export class BrowserWindow extends EventEmitter implements StandsFor<RealWindow> {
  /**
   * Holds the windows that are not destroyed, in the order they were created; lookups and
   * `window-all-closed` depend on it.
   */
  static #all = new Set<BrowserWindow>()
  static #lastId = 0
  static #focused: BrowserWindow | null = null

  /**
   * Counts from 1, and an id is not given out again after its window has gone.
   */
  readonly id = (BrowserWindow.#lastId += 1)
  readonly webContents: PageContents
  readonly #state
  #isDestroyed = false

  constructor(options: BrowserWindowConstructorOptions = {}) {
    super()
    const { width = 800, height = 600, x, y, show = true, title = 'Halvend' } = options
    // Without a position the window stands in the middle of the first display: 800 × 600 on a
    // display of 1440 × 900 at 0, 0 gives x 320 and y 150.
    const { bounds } = system.displays[0]
    this.#state = {
      title,
      bounds: {
        x: x ?? Math.round(bounds.x + (bounds.width - width) / 2),
        y: y ?? Math.round(bounds.y + (bounds.height - height) / 2),
        width,
        height,
      },
      isVisible: false,
      isMinimized: false,
      isMaximized: false,
      isFullScreen: false,
      ignoresMouse: false,
      isFocusable: options.focusable ?? true,
      isAlwaysOnTop: options.alwaysOnTop ?? false,
      opacity: options.opacity ?? 1,
      backgroundColor: options.backgroundColor ?? '#FFFFFF',
      menuBarIsVisible: true,
    }
    this.webContents = new PageContents({
      preload: options.webPreferences?.preload,
      arguments: options.webPreferences?.additionalArguments,
      takesFirstClick: process.platform !== 'darwin' || options.acceptFirstMouse === true,
      // Places and colours the page when it opens, because it knows nothing yet of what was set on
      // the window before.
      onOpen: (page) => {
        void this.#arrange()
        void this.#followAppearance()
        page.on('close', () => void this.#followClosed(page))
      },
      // A press gives focus as a real window would get it, but not while the window is hidden or
      // lets the mouse through.
      onPress: () => this.isVisible() && !this.#state.ignoresMouse && this.focus(),
      hasFocus: this.isFocused,
    })
    // Only for the first document; a later load does not emit `ready-to-show` again.
    this.webContents.once('dom-ready', () => this.emit('ready-to-show'))
    BrowserWindow.#all.add(this)
    app.windows.add(this)
    nativeTheme.on('updated', () => void this.#followAppearance())
    app.emit('browser-window-created', {}, this)
    app.emit('web-contents-created', {}, this.webContents)
    // Comes last, so the window is registered and announced before its first `show` and `focus`
    // events.
    if (show) this.show()
  }

  static getAllWindows = (): BrowserWindow[] => [...BrowserWindow.#all]
  static getFocusedWindow = (): BrowserWindow | null => BrowserWindow.#focused
  static fromId = (id: number): BrowserWindow | null =>
    BrowserWindow.getAllWindows().find((it) => it.id === id) ?? null
  static fromWebContents = (contents: PageContents): BrowserWindow | null =>
    BrowserWindow.getAllWindows().find((it) => it.webContents === contents) ?? null

  loadURL = (url: string): Promise<void> => this.webContents.load(url)

  /**
   * `search` wins over `query`; the query `{ tab: 'a' }` becomes `?tab=a`. `pathToFileURL` escapes
   * characters such as `#` in the path, so they do not start a hash.
   */
  loadFile = (path: string, { query = {}, search, hash }: LoadFileOptions = {}): Promise<void> => {
    const url = pathToFileURL(path)
    url.search = search ?? new URLSearchParams(query).toString()
    url.hash = hash ?? ''
    return this.loadURL(url.href)
  }

  reload = () => this.webContents.reload()

  show = (): void => {
    this.showInactive()
    this.focus()
  }

  /**
   * Leaves the focus where it is. A window that is already visible emits no second `show`.
   */
  showInactive = (): void => {
    if (this.#state.isVisible) return
    this.#state.isVisible = true
    void this.#arrange()
    this.emit('show')
  }

  /**
   * Gives up the focus first, so `blur` comes before `hide` and no hidden window is left holding
   * the focus.
   */
  hide = (): void => {
    if (!this.#state.isVisible) return
    this.blur()
    this.#state.isVisible = false
    void this.#arrange()
    this.emit('hide')
  }

  /**
   * The window that had the focus emits its `blur` before this one emits `focus`. One that is not
   * focusable is left as it is, even when `show` asks.
   */
  focus = (): void => {
    if (!this.#state.isFocusable || this.isFocused()) return
    BrowserWindow.#focused?.blur()
    BrowserWindow.#focused = this
    void this.#arrange()
    this.emit('focus', {})
    app.emit('browser-window-focus', {}, this)
    this.#tellPage('focus')
  }

  blur = (): void => {
    if (!this.isFocused()) return
    // Cleared before the events, so a listener that asks for the focused window gets null.
    BrowserWindow.#focused = null
    this.emit('blur', {})
    app.emit('browser-window-blur', {}, this)
    this.#tellPage('blur')
  }

  /**
   * Gives up the focus, but `isVisible` stays true; `restore` does not bring the focus back.
   */
  minimize = (): void => {
    this.blur()
    this.#state.isMinimized = true
    this.emit('minimize')
  }

  restore = (): void => {
    this.#state.isMinimized = false
    this.emit('restore')
  }

  /**
   * These three only keep a flag for the getters and `describe`; the bounds stay as they were.
   */
  maximize = () => void (this.#state.isMaximized = true)
  unmaximize = () => void (this.#state.isMaximized = false)
  setFullScreen = (isFullScreen: boolean) => void (this.#state.isFullScreen = isFullScreen)

  /** As its close button does: the application may object. */
  close = (): void => {
    if (this.#isDestroyed) return
    // Listeners run during `emit`, so an objection made after an await comes too late. `app.quit`
    // relies on this too: it looks at `isDestroyed` right after the call.
    let isAllowed = true
    this.emit('close', { preventDefault: () => void (isAllowed = false) })
    if (isAllowed) this.destroy()
  }

  /**
   * Asks nobody. The blur comes first, while the page can still be told of it.
   */
  destroy = (): void => {
    if (this.#isDestroyed) return
    this.blur()
    // Set before the page is closed, since its `close` event leads back here through
    // `#followClosed` and must find nothing left to do.
    this.#isDestroyed = true
    this.#state.isVisible = false
    // Leaves both sets before `closed` is emitted, so listeners no longer find the window among
    // the open ones.
    BrowserWindow.#all.delete(this)
    app.windows.delete(this)
    this.webContents.destroy()
    this.emit('closed')
    if (BrowserWindow.#all.size === 0) app.emit('window-all-closed')
  }

  /**
   * Values that are not given stay: `setPosition(10, 20)` keeps width and height. Both events are
   * emitted, whichever part changed.
   */
  setBounds = (bounds: Partial<Rectangle>): void => {
    this.#state.bounds = { ...this.#state.bounds, ...bounds }
    void this.#arrange()
    this.emit('resize')
    this.emit('move')
  }

  setPosition = (x: number, y: number) => this.setBounds({ x, y })
  setSize = (width: number, height: number) => this.setBounds({ width, height })
  /**
   * A copy, so a caller that changes it does not move the window.
   */
  getBounds = (): Rectangle => ({ ...this.#state.bounds })
  /**
   * There is no frame around the content here, so both bounds are the same.
   */
  getContentBounds = (): Rectangle => this.getBounds()
  getPosition = () => [this.#state.bounds.x, this.#state.bounds.y]
  getSize = () => [this.#state.bounds.width, this.#state.bounds.height]

  /**
   * Nothing is sent to the page; the flag is read at the next press.
   */
  setIgnoreMouseEvents = (ignoresMouse: boolean) => void (this.#state.ignoresMouse = ignoresMouse)
  setAlwaysOnTop = (isAlwaysOnTop: boolean) => void (this.#state.isAlwaysOnTop = isAlwaysOnTop)
  setFocusable = (isFocusable: boolean) => void (this.#state.isFocusable = isFocusable)
  setOpacity = (opacity: number) => void (this.#state.opacity = opacity)
  setTitle = (title: string) => void (this.#state.title = title)
  setBackgroundColor = (color: string) => void (this.#state.backgroundColor = color)
  setMenuBarVisibility = (isVisible: boolean) => void (this.#state.menuBarIsVisible = isVisible)
  setVisibleOnAllWorkspaces = () => {}
  setSkipTaskbar = () => {}
  setHasShadow = () => {}
  setWindowButtonVisibility = () => {}
  setMenu = () => {}
  removeMenu = () => {}
  moveTop = () => {}
  flashFrame = () => {}

  getTitle = () => this.#state.title
  getOpacity = () => this.#state.opacity
  isVisible = () => this.#state.isVisible
  isFocused = () => BrowserWindow.#focused === this
  isFocusable = () => this.#state.isFocusable
  isMinimized = () => this.#state.isMinimized
  isMaximized = () => this.#state.isMaximized
  isFullScreen = () => this.#state.isFullScreen
  isAlwaysOnTop = () => this.#state.isAlwaysOnTop
  isDestroyed = () => this.#isDestroyed

  /**
   * Spreads the whole state, so a field added to `#state` also appears in the `list` control and
   * in `WindowState`.
   */
  describe = () => ({
    id: this.id,
    url: this.webContents.getURL(),
    isFocused: this.isFocused(),
    isLoading: this.webContents.isLoading(),
    ...this.#state,
  })

  /**
   * Callers do not wait for this, so a failure has to end here instead of becoming an unhandled
   * rejection.
   */
  #arrange(): Promise<void> {
    return this.#arrangePage().catch(() => undefined) // the page may have gone
  }

  /** A page without a screen has its size, and nothing else. */
  async #arrangePage(): Promise<void> {
    // The state is read after this wait, so a page that opens late gets the newest bounds, not
    // those at the time of the call.
    const page = await this.webContents.page
    const { width, height } = this.#state.bounds
    if (readOptions().isHeadless) {
      await page.setViewportSize({ width, height })
      return
    }
    // A browser window that shows itself comes to the front, which only the focused one may.
    if (await showOnScreen(page, this.#state))
      await (await BrowserWindow.#focused?.webContents.page)?.bringToFront()
  }

  async #followClosed(page: Page): Promise<void> {
    // Compares with the current page: when another has taken its place, the closing of the old one
    // must not destroy the window.
    if ((await this.webContents.page) === page) this.destroy()
  }

  async #followAppearance(): Promise<void> {
    const page = await this.webContents.page
    // The page sees this as `prefers-color-scheme`. It is applied when the page opens and again
    // whenever the theme changes.
    const colorScheme = nativeTheme.shouldUseDarkColors ? 'dark' : 'light'
    await page.emulateMedia({ colorScheme }).catch(() => undefined)
  }

  /**
   * Dispatches the event by script, so the page's listeners follow the focus kept here. A page
   * that cannot run it is passed over.
   */
  #tellPage(event: 'focus' | 'blur'): void {
    void this.webContents
      .executeJavaScript(`window.dispatchEvent(new Event('${event}'))`)
      .catch(() => undefined)
  }
}

export type WindowState = ReturnType<BrowserWindow['describe']>

/**
 * Destroyed windows have left the set, so a control that names one throws like one with an unknown
 * id.
 */
const windowOf = (id: number) => BrowserWindow.fromId(id) ?? fail(`There is no window ${id}.`)

/**
 * Returns `never`, which lets `windowOf` use it after `??` and still have a window as its type.
 */
function fail(problem: string): never {
  throw new Error(problem)
}

addControls('windows', {
  list: () => BrowserWindow.getAllWindows().map((window) => window.describe()),
  // Goes through `close`, not `destroy`, so the application may object and the window may stay
  // open.
  close: (id: number) => windowOf(id).close(),
  hide: (id: number) => windowOf(id).hide(),
  focus: (id: number) => windowOf(id).focus(),
  blur: (id: number) => windowOf(id).blur(),
})
