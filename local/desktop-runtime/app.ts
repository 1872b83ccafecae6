/*
 * Plays the part of Electron's `app` in a plain Node process whose windows are pages of a browser.
 * `start` opens the browser and then announces `ready`; `quit` asks the listeners and closes each
 * window before it hands over to `exit`, which ends the process. Windows enter and leave the set
 * `windows` by themselves, while the dock and the login item are kept in the shared `system`. The
 * controls at the end let something outside set off what the operating system or a user would.
 */
import { EventEmitter } from 'node:events'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import type { App, BrowserWindow, LoginItemSettingsOptions, RelaunchOptions, Settings } from 'electron'
import packageJson from '../../package.json' with { type: 'json' }
import { addControls, report } from './controls.ts'
import { readInstalledVersion } from './installed-version.ts'
import { readOptions } from './options.ts'
import { closeBrowser, openBrowser } from './pages.ts'
import { holdInstanceLock } from './single-instance.ts'
import { system } from './system.ts'
import type { StandsFor } from './stands-for.ts'

type PathName = Parameters<App['getPath']>[0]
/**
 * Windows are known here by their shape only, because browser-window.ts imports this file.
 */
type OpenWindow = Pick<BrowserWindow, 'close' | 'destroy' | 'isDestroyed'>

/**
 * Relative to the `home` of the options. A name that is missing here becomes a folder of that same
 * name.
 */
const FOLDERS: Partial<Record<PathName, string>> = {
  home: '.',
  appData: 'app-data',
  userData: 'app-data/Halvend',
  sessionData: 'app-data/Halvend',
  temp: 'temp',
  logs: 'logs',
  crashDumps: 'crashes',
  desktop: 'Desktop',
  documents: 'Documents',
  downloads: 'Downloads',
}

class Application extends EventEmitter implements StandsFor<App> {
  readonly isPackaged = false
  readonly commandLine = { appendSwitch: () => {}, hasSwitch: () => false, getSwitchValue: () => '' }
  readonly dock = {
    show: async () => void (system.isDockVisible = true),
    hide: () => void (system.isDockVisible = false),
    isVisible: () => system.isDockVisible,
    setMenu: () => {},
    setIcon: () => {},
    bounce: () => 0,
  }
  /** The windows register themselves here: the application ends by closing them. */
  readonly windows = new Set<OpenWindow>()
  name = packageJson.name
  #paths = new Map<PathName, string>()
  #isReady = false
  #isQuitting = false
  /**
   * Also tells whether the lock is held: it is undefined whenever it is not.
   */
  #releaseLock: (() => void) | undefined

  async start(): Promise<void> {
    await openBrowser()
    // Set before the events, so a listener that asks `isReady` already gets true.
    this.#isReady = true
    this.emit('will-finish-launching')
    this.emit('ready', {}, {})
  }

  isReady = () => this.#isReady
  /**
   * `ready` is emitted once, so whoever asks later must get a resolved promise instead of waiting
   * for the event.
   */
  whenReady = () =>
    this.#isReady ? Promise.resolve() : new Promise<void>((done) => this.once('ready', () => done()))
  getVersion = readInstalledVersion
  getName = () => this.name
  setName = (name: string) => void (this.name = name)
  getAppPath = () => readOptions().folder
  getLocale = () => 'en-US'
  getSystemLocale = () => 'en-US'
  getPreferredSystemLanguages = () => ['en-US']

  /**
   * A path given to `setPath` comes before the table. The folder is created on each request, so
   * callers can write into it at once.
   */
  getPath(name: PathName): string {
    const folder = this.#paths.get(name) ?? join(readOptions().home, FOLDERS[name] ?? name)
    mkdirSync(folder, { recursive: true })
    return folder
  }

  setPath = (name: PathName, path: string) => void this.#paths.set(name, path)

  /**
   * Asking again while the lock is held keeps it; after a failed attempt the next request tries
   * anew. The lock belongs to the `userData` folder, so a different path for that must be set
   * before.
   */
  requestSingleInstanceLock(): boolean {
    this.#releaseLock ??= holdInstanceLock(this.getPath('userData'), (argv) =>
      this.emit('second-instance', {}, argv, process.cwd(), null),
    )
    return this.hasSingleInstanceLock()
  }

  hasSingleInstanceLock = () => this.#releaseLock !== undefined
  releaseSingleInstanceLock = () => {
    this.#releaseLock?.()
    this.#releaseLock = undefined
  }

  setAsDefaultProtocolClient = () => true
  isDefaultProtocolClient = () => true
  removeAsDefaultProtocolClient = () => true
  setAppUserModelId = () => {}
  setActivationPolicy = () => {}
  setAboutPanelOptions = () => {}
  showAboutPanel = () => {}
  /** The entry of another program is not this one's. */
  getLoginItemSettings = ({ path = process.execPath }: LoginItemSettingsOptions = {}) => {
    const { loginItem } = system
    const openAtLogin = loginItem.openAtLogin && loginItem.path === path
    return { openAtLogin, wasOpenedAtLogin: false, launchItems: openAtLogin ? [loginItem] : [] }
  }
  setLoginItemSettings = ({ openAtLogin = false, path = process.execPath, enabled = true }: Settings) =>
    void (system.loginItem = { openAtLogin, path, enabled })
  isInApplicationsFolder = () => true
  moveToApplicationsFolder = () => false
  isActive = () => true
  focus = () => {}
  hide = () => {}
  show = () => {}

  /**
   * `#isQuitting` is set only in `exit`, so after an objection from a listener or a window a later
   * `quit` starts from the beginning. Windows that closed before the objection stay closed.
   */
  quit = (): void => {
    if (this.#isQuitting) return
    if (!this.#allows('before-quit')) return
    // Each closed window removes itself from this set during the loop, which a Set allows without
    // skipping the others.
    for (const window of this.windows) {
      window.close()
      if (!window.isDestroyed()) return // it stays, and so does the application
    }
    if (!this.#allows('will-quit')) return
    this.exit()
  }

  /** Asks nobody. */
  exit = (code = 0): void => {
    // Closing the last window emits `window-all-closed`, whose listener may quit by itself; the
    // outer `quit` then arrives here a second time and must do nothing.
    if (this.#isQuitting) return
    this.#isQuitting = true
    // Before `ready` the process ends right here, without a `quit` event.
    if (!this.#isReady) process.exit(code)
    this.emit('quit', {}, code)
    this.releaseSingleInstanceLock()
    // The process ends even when closing the browser fails.
    void closeBrowser().finally(() => process.exit(code))
  }

  /**
   * Starts no new process; the wish is only reported, with its arguments.
   */
  relaunch = ({ args = [] }: RelaunchOptions = {}): void => report('relaunch', args)

  /** True unless a listener objects. */
  #allows(event: string): boolean {
    // `emit` runs the listeners synchronously, so an objection counts only when it is made before
    // the listener first awaits something.
    let isAllowed = true
    this.emit(event, { preventDefault: () => void (isAllowed = false) })
    return isAllowed
  }
}

export const app = new Application()

addControls('app', {
  openUrl: (url: string) => app.emit('open-url', { preventDefault: () => {} }, url),
  activate: (hasVisibleWindows = false) => {
    app.emit('did-become-active', {})
    app.emit('activate', {}, hasVisibleWindows)
  },
  resignActive: () => app.emit('did-resign-active', {}),
  // Put off to a later turn of the event loop, so the control returns before the application
  // begins to end. `setImmediate` passes no arguments, which leaves the exit code at 0.
  quit: () => void setImmediate(app.quit),
  exit: () => void setImmediate(app.exit),
})
