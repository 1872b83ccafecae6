import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installPackages } from './debian.ts'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/**
 * For a browser that is only tested with: it asks nothing of the network, its address bar draws no lists, and it starts
 * no process to look for cameras whenever a page looks for microphones. Those lists are two pages more in each window, and
 * cost as much as an empty page does. The last lists of features count, so what the test runner switches off and on stands
 * in them again.
 */
export const QUIET_BROWSER = [
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  `--disable-features=${[
    'WebUIOmniboxPopup',
    'WebUIOmniboxAimPopup',
    'AimEnabled',
    'AvoidCorsURLLoaderRestartOnRedirect',
    'AvoidUnnecessaryBeforeUnloadCheckSync',
    'DestroyProfileOnBrowserClose',
    'HttpsFirstBalancedModeAutoEnable',
    'HttpsUpgrades',
    'LensOverlay',
    'MediaRouter',
    'NetworkTimeServiceQuerying',
    'OptimizationHints',
    'PaintHolding',
    'PreconnectToSearch',
    'SuppressFullscreenFromUnfocusedView',
    'ThirdPartyStoragePartitioning',
  ].join()}`,
  `--enable-features=${[
    'RunVideoCaptureServiceInBrowserProcess',
    'CDPScreenshotNewSurface',
    'SkipListAccountsWithoutGaiaCookies',
  ].join()}`,
]

/** The browser for component and journey tests: by setting, on the path, or installed now. */
export function findOrInstallChromium(): string {
  const found = findChromium()
  if (found) return found
  installPackages('chromium')
  const installed = findChromium()
  if (installed) return installed
  throw new Error(
    'The tests need Chromium: install it with your package manager, or set CHROMIUM_PATH to the browser.',
  )
}

function findChromium(): string | undefined {
  const setting = process.env.CHROMIUM_PATH
  if (setting) {
    if (existsSync(setting)) return setting
    throw new Error(`CHROMIUM_PATH is set to ${setting}, but there is no such file.`)
  }
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find((path) => existsSync(path))
}
