import { app, desktopCapturer, Menu, nativeTheme, powerMonitor, session } from 'electron'
import { initIpcMainHandlers } from '../bridge/ipc-handlers'
import { SUPPORT_URL } from '../constants/help-links'
import { isMac, isWindows } from '../constants/platform'
import type { DeepLinks } from '../links/deep-links'
import { windowStateObserver } from '../main-window/create-window'
import {
  createMainWindow,
  focusMainWindow,
  forEachMainWindow,
  getMainWindow,
  openSettings,
  showMainWindow,
} from '../main-window/main-window'
import { setUpMainWindow } from '../main-window/set-up-main-window'
import { createAppMenu } from '../menu/app-menu'
import { createTray, destroyTray } from '../menu/tray'
import { getSettings } from '../settings/settings-store'
import { registerLoopbackCapture } from '../system-audio/loopback-capture'
import { createWidgetPrototypeWindow } from '../widget/widget-window'
import { createDictateWindow } from '../windows/dictate-window'
import { isOwnOrigin, isOwnPage } from '../windows/page-address'
import { allowOwnPagesAlone } from '../windows/page-permissions'
import { getOwnPage, hasDevTools } from '../windows/page-window'
import { createSplashWindow } from '../windows/splash-window'
import { createToastWindow } from '../windows/toast-window'
import { resolveBuildResourcePath } from './build-resources'
import { joinCards } from './cards'
import { joinDictation } from './dictation'
import { recordLaunch } from './launch-tracking'
import { setLoginItem } from './login-item'
import { applicationsFolder, permissions, quitting, systemAudio, updater } from './services'
import { startUpdateChecks } from './update-checks'

/**
 * The platform is ready. The order matters: the launch is noted before a page leaves its traces, the overlays stand
 * before anything shows in them, and pages are answered before dictation, calls and updates have something to tell.
 */
export function startUp(deepLinks: DeepLinks) {
  setMenu()
  applySettings()
  answerPermissions()
  recordLaunch(app.getPath('userData'))
  openMainWindow(deepLinks)

  const toastWindow = createToastWindow()
  const dictateWindow = createDictateWindow()
  const widgetWindow = createWidgetPrototypeWindow({ showMainWindow })
  const dictateController = joinDictation(dictateWindow)
  const { meetingDetector, ...cards } = joinCards({ toastWindow, widgetWindow })

  const windows = { forEachMainWindow, getMainWindow, showMainWindow, focusMainWindow, widgetWindow }
  createTray({
    platform: process.platform,
    resolveBuildResourcePath,
    updater,
    showMainWindow,
    openSettings,
    showDebugToast: cards.showDebugToast,
    ...quitting,
  })
  const services = { applicationsFolder, permissions, systemAudio, updater }
  const announceMeetings = () => meetingDetector.announceMeetings()
  initIpcMainHandlers({ ...windows, ...services, ...cards, announceMeetings, dictateController })

  app.on('will-quit', () => {
    dictateController.stop()
    destroyTray()
    void systemAudio.stopSystemAudioCapture()
  })
  dictateController.start()
  meetingDetector.start()
  startUpdateChecks({
    checkForUpdates: () => updater.checkForUpdates(),
    onWindowFocus: (listener) => app.on('browser-window-focus', listener),
  })
}

function setMenu() {
  const menu = createAppMenu({
    isMac,
    hasDevTools: hasDevTools(),
    supportUrl: SUPPORT_URL,
    updater,
    windowStateObserver,
    getMainWindow,
    showMainWindow,
  })
  Menu.setApplicationMenu(menu)
}

function applySettings() {
  if (isMac) powerMonitor.on('shutdown', quitting.onShutdown)
  const { launchOnStartup, theme } = getSettings()
  setLoginItem(app, launchOnStartup)
  nativeTheme.themeSource = theme
}

/** What pages ask of the platform itself, which would ask nobody. */
function answerPermissions() {
  const ownPage = getOwnPage()
  allowOwnPagesAlone(session.defaultSession, (address) => isOwnOrigin(address, ownPage))
  if (!isWindows) return
  registerLoopbackCapture({
    session: session.defaultSession,
    desktopCapturer,
    isOwnPage: (address) => isOwnPage(address, ownPage),
  })
}

function openMainWindow(deepLinks: DeepLinks) {
  forEachMainWindow((window) => setUpMainWindow(window, deepLinks))
  const window = createMainWindow(createSplashWindow())
  window.once('show', updater.reportFailedInstall)
  // macOS brings the link that started the application by itself.
  if (!isMac) deepLinks.handleDeepLink(process.argv)
}
