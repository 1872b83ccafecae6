import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app, BrowserWindow, type BrowserWindowConstructorOptions } from 'electron'
import { isAppQuitting } from '../quitting/app-lifecycle'
import { bridgeArguments, type Overlay, pageAddress } from './page-address'
import { reloadWhenRendererGone } from './renderer-recovery'
import { guardWindowNavigation, lockWindowNavigation } from './window-navigation-guard'

/** Where the pages come from: their built file, or the server of somebody who works on them. */
export const getOwnPage = (): string =>
  (!app.isPackaged && process.env['DESKTOP_START_URL']) ||
  pathToFileURL(join(app.getAppPath(), 'dist/index.html')).href

/** Whether the pages' developer tools can be opened. */
export const hasDevTools = () => !app.isPackaged || process.env['DESKTOP_DEVTOOLS'] === 'true'

/** A window that shows the application's own page, which reaches the shell through the bridge alone. */
export function createPageWindow(options: BrowserWindowConstructorOptions, overlay?: Overlay) {
  const ownPage = getOwnPage()
  const window = new BrowserWindow({
    show: false,
    ...options,
    webPreferences: {
      preload: join(import.meta.dirname, 'bridge-script.cjs'),
      additionalArguments: bridgeArguments(ownPage),
      contextIsolation: true,
      nodeIntegration: false,
      sandbox: true,
      webSecurity: true,
      // A recording goes on in a window that is hidden.
      backgroundThrottling: false,
      devTools: hasDevTools(),
      ...options.webPreferences,
    },
  })
  reloadWhenRendererGone(window)
  guardWindowNavigation(window)
  if (overlay) {
    lockWindowNavigation(window, ownPage)
    keepOpen(window)
  }
  window.loadURL(pageAddress(ownPage, overlay)).catch((problem: unknown) => {
    console.error('[main] a page did not load:', problem)
  })
  return window
}

/** With Control or Command: a reload, and three sizes. */
const PAGE_KEYS = new Set(['r', 'R', '0', '+', '=', '-'])

/**
 * Nobody can bring an overlay back. But the menu's items and keys go to the window that has the focus, and a click on
 * the widget or a card gives it the focus.
 */
function keepOpen(window: BrowserWindow) {
  window.on('close', (event) => {
    if (!isAppQuitting()) event.preventDefault()
  })
  window.webContents.on('before-input-event', (event, { control, meta, key }) => {
    if ((control || meta) && PAGE_KEYS.has(key)) event.preventDefault()
  })
}
