import { app, type BrowserWindow, powerMonitor } from 'electron'
import { isMac } from '../constants/platform'
import type { createDeepLinks } from '../links/deep-links'
import { isAppQuitting, markAppQuitting } from '../quitting/app-lifecycle'
import { setAudioUploadPending } from '../session/session-state'
import { createWidgetPrototypeWindow } from '../widget/widget-window'
import { createDictateWindow } from '../windows/dictate-window'
import { createSplashWindow } from '../windows/splash-window'
import { createToastCards } from '../windows/toast-cards'
import { createToastWindow, hideToastWindow, showToastWindow } from '../windows/toast-window'
import { recordLaunch } from './launch-tracking'
import { createMainWindow, onMainWindowCreated, showMainWindow } from './main-window-keeper'
import { reloadWhenRendererGone } from './renderer-recovery'
import { quitting } from './services'

type DeepLinks = ReturnType<typeof createDeepLinks>

/** The platform is ready: makes every window and service of the shell, and joins them. */
export function startUp(deepLinks: DeepLinks) {
  if (isMac) powerMonitor.on('shutdown', markAppQuitting)

  recordLaunch(app.getPath('userData'))
  onMainWindowCreated((window) => setUpMainWindow(window, deepLinks))
  createMainWindow(createSplashWindow())
  // Elsewhere the link that started the application comes as an argument.
  if (!isMac) deepLinks.handleDeepLink(process.argv)

  createToastCards({ window: createToastWindow(), show: showToastWindow, hide: hideToastWindow })
  createDictateWindow()
  createWidgetPrototypeWindow({ showMainWindow })
}

function setUpMainWindow(window: BrowserWindow, deepLinks: DeepLinks) {
  const page = window.webContents
  reloadWhenRendererGone(window)
  // The sound that was still to be uploaded went with the page.
  page.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) setAudioUploadPending(false)
  })
  page.on('render-process-gone', () => setAudioUploadPending(false))
  page.on('did-finish-load', deepLinks.flushPending)
  // A page with an unfinished recording asks to stay. Whoever quits has been asked already.
  page.on('will-prevent-unload', (event) => isAppQuitting() && event.preventDefault())
  window.on('close', (event) => quitting.onMainWindowClose(event, window))
  window.on('show', () => void app.dock?.show())
}
