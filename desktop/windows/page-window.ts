import { join } from 'node:path'
import { app, BrowserWindow, type BrowserWindowConstructorOptions } from 'electron'
import { type Overlay, pageAddress, type PageSource } from './page-address'
import { pageServerArguments } from './page-server'
import { reloadWhenRendererGone } from './renderer-recovery'
import { guardWindowNavigation, lockWindowNavigation } from './window-navigation-guard'

export const getPageSource = (): PageSource => ({
  file: join(app.getAppPath(), 'dist/index.html'),
  serverUrl: app.isPackaged ? undefined : process.env['DESKTOP_START_URL'],
})

/** Whether the pages' developer tools can be opened. */
export const hasDevTools = () => !app.isPackaged || process.env['DESKTOP_DEVTOOLS'] === 'true'

/** A window that shows the application's own page, which reaches the shell through the bridge alone. */
export function createPageWindow(options: BrowserWindowConstructorOptions, overlay?: Overlay) {
  const source = getPageSource()
  const window = new BrowserWindow({
    show: false,
    ...options,
    webPreferences: {
      preload: join(import.meta.dirname, 'bridge-script.cjs'),
      additionalArguments: pageServerArguments(source.serverUrl),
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
  if (overlay) lockWindowNavigation(window, source)
  window.loadURL(pageAddress(source, overlay)).catch((problem: unknown) => {
    console.error('[main] a page did not load:', problem)
  })
  return window
}
