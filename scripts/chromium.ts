import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installIfMissing, installPackages } from './debian.ts'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/**
 * For a browser that is only tested with: it asks nothing of the network, its address bar draws no lists, and it starts
 * no process to look for cameras whenever a page looks for microphones. Those lists are two pages more in each window, and
 * cost as much as an empty page does. It reads scripts when they run: windows that open together would each read them
 * ahead, and all but one in vain. The last lists of features count, so what the test runner switches off and on stands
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
    'ScriptStreaming',
    'SuppressFullscreenFromUnfocusedView',
    'ThirdPartyStoragePartitioning',
  ].join()}`,
  `--enable-features=${[
    'RunVideoCaptureServiceInBrowserProcess',
    'CDPScreenshotNewSurface',
    'SkipListAccountsWithoutGaiaCookies',
  ].join()}`,
]

/** The whole browser: by setting, on the path, or installed now. */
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

/**
 * The same browser without windows of its own, which are a third of the work. It asks nobody for anything, and shares no
 * tabs. Where it can't be had, the whole browser does as well.
 */
export function findPageBrowser(): string | undefined {
  return process.env.CHROMIUM_PATH ? findChromium() : (findOnPath([PAGE_BROWSER]) ?? findChromium())
}

export const installPageBrowser = () => installIfMissing(() => findOnPath([PAGE_BROWSER]), PAGE_BROWSER)

const PAGE_BROWSER = 'chromium-headless-shell'

function findChromium(): string | undefined {
  const setting = process.env.CHROMIUM_PATH
  if (setting) {
    if (existsSync(setting)) return setting
    throw new Error(`CHROMIUM_PATH is set to ${setting}, but there is no such file.`)
  }
  return findOnPath(NAMES)
}

export const findOnPath = (names: readonly string[]) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find((path) => existsSync(path))
