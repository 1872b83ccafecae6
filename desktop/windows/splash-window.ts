import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app, BrowserWindow } from 'electron'
import { resolveBuildResourcePath } from '../start-up/build-resources'

/** Stands while the first page loads. It shows no page of the application, so it gets no bridge. */
export function createSplashWindow() {
  const window = new BrowserWindow({
    width: 360,
    height: 360,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    hasShadow: false,
    roundedCorners: false,
    resizable: false,
    alwaysOnTop: true,
  })
  const logo = resolveBuildResourcePath('isotype.svg')
  const page = app.isPackaged
    ? resolveBuildResourcePath('splash.html')
    : join(app.getAppPath(), 'desktop/splash.html')
  window.loadFile(page, existsSync(logo) ? { query: { logo: pathToFileURL(logo).href } } : {}).catch(() => {}) // closed before it was there
  return window
}
