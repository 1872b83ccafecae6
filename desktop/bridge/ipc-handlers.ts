import { app, BrowserWindow, dialog, ipcMain, nativeTheme, safeStorage, shell } from 'electron'
import { accountRequests } from '../account/account-handlers'
import * as authState from '../account/auth-state'
import { createTokenFile } from '../account/token-file'
import { buildBrowserLoginUrl } from '../links/browser-login'
import { takeFocus } from '../main-window/main-window'
import { relaunchApp } from '../quitting/app-lifecycle'
import { workFinished } from '../quitting/finish-work'
import { createAskedStart } from '../session/asked-start'
import { type CardOptions, createCardHandlers } from '../session/card-handlers'
import { mirrorMessages } from '../session/mirror-handlers'
import { startMessages } from '../session/start-handlers'
import { settingsMessages, settingsRequests } from '../settings/settings-handlers'
import * as settings from '../settings/settings-store'
import { consumeLaunchKind } from '../start-up/launch-tracking'
import { activatePreviousApp } from '../widget/activate-previous-app'
import { createWidgetFocusRelease } from '../widget/widget-focus'
import { type ApplicationOptions, applicationRequests } from './application-handlers'
import { debugToastRequests, type DebugToastOptions } from './debug-toast-handlers'
import { type DictationOptions, dictationMessages, dictationRequests } from './dictation-handlers'
import { type MessageHandlers, registerHandlers, type RequestHandlers } from './handlers'
import { outsideRequests } from './outside-handlers'
import { createShellPages } from './shell-pages'
import { relayMessages } from './relay-handlers'
import { systemAudioRequests, type SystemAudio } from './system-audio-handlers'

interface ShellParts
  extends
    Omit<CardOptions, 'pages' | 'getSettings' | 'isSignedIn'>,
    Pick<ApplicationOptions, 'updater' | 'applicationsFolder'>,
    Pick<DictationOptions, 'dictateController' | 'permissions'>,
    DebugToastOptions {
  getMainWindow: () => BrowserWindow | null
  forEachMainWindow: (setUp: (window: BrowserWindow) => void) => void
  showMainWindow: () => void
  focusMainWindow: () => void
  widgetWindow: BrowserWindow
  reminderScheduler: CardOptions['reminderScheduler'] & { resync: () => void }
  systemAudio: SystemAudio
  announceMeetings: () => void
}

/** Answers everything that pages ask and tell. Once, when the windows stand. */
export function initIpcMainHandlers(parts: ShellParts) {
  const { widgetWindow } = parts
  const pages = createShellPages({
    ...parts,
    getAllWindows: () => BrowserWindow.getAllWindows(),
    takeFocus,
  })
  const cards = createCardHandlers({
    ...parts,
    pages,
    getSettings: settings.getSettings,
    isSignedIn: authState.getAuthState,
  })

  const askedStart = createAskedStart({
    ...parts,
    isMainWindowFocused: () => parts.getMainWindow()?.isFocused() ?? false,
  })
  authState.subscribeToAuthState((isSignedIn) => askedStart.followSignIn(isSignedIn))

  const releaseWidgetFocus = createWidgetFocusRelease(widgetWindow, { activatePrevious: activatePreviousApp })

  const requests: Omit<RequestHandlers, 'notifications:show-toast'> = {
    ...accountRequests({
      pages,
      state: authState,
      tokenFile: createTokenFile({ getPath: authState.getTokenFilePath, encryption: safeStorage }),
      browserSignIn: authState.browserSignIn,
      openBrowser: (state) => shell.openExternal(buildBrowserLoginUrl(state)),
    }),
    ...applicationRequests({ ...parts, pages, getVersion: () => app.getVersion(), consumeLaunchKind }),
    ...outsideRequests({
      openExternal: (address) => shell.openExternal(address),
      showSaveDialog: (options) => dialog.showSaveDialog(options),
      getDownloadsFolder: () => app.getPath('downloads'),
    }),
    ...dictationRequests({ ...parts, releaseWidgetFocus }),
    ...systemAudioRequests(parts.systemAudio),
    ...settingsRequests({ settings, reminderScheduler: parts.reminderScheduler }),
    ...cards.requests,
  }

  const messages: MessageHandlers = {
    'app:relaunch': relaunchApp,
    'app:work-finished': workFinished,
    'meetings:offer-session': parts.announceMeetings,
    'updater:quit-and-install': parts.updater.quitAndInstall,
    ...dictationMessages({ ...parts, pages, releaseWidgetFocus }),
    ...settingsMessages({ settings, applyTheme: (theme) => void (nativeTheme.themeSource = theme) }),
    ...mirrorMessages({
      ...parts,
      pages,
      askedStart,
      onMainPageCrash: (listener) =>
        parts.forEachMainWindow(({ webContents }) => webContents.on('render-process-gone', listener)),
      onWidgetLoaded: (listener) => widgetWindow.webContents.on('did-finish-load', listener),
      isSignedIn: authState.getAuthState,
      onSignOut: (listener) => authState.subscribeToAuthState((isSignedIn) => isSignedIn || listener()),
    }),
    ...startMessages({ pages, askedStart, isSignedIn: authState.getAuthState }),
    ...relayMessages({ pages }),
    ...cards.messages,
  }

  registerHandlers({
    ipcMain,
    isFromMainWindow: pages.isFromMainWindow,
    requests: app.isPackaged ? requests : { ...requests, ...debugToastRequests(parts) },
    messages,
  })
}
