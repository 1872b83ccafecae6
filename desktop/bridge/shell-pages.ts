import type { BrowserWindow } from 'electron'
import type { Events } from './channels'
import type { Sender } from './handlers'
import { sendToWindow, sendWhenLoaded } from './send-to-page'

type PageWindow = Pick<BrowserWindow, 'isDestroyed'> & {
  webContents: Sender &
    Pick<BrowserWindow['webContents'], 'isCrashed' | 'isLoadingMainFrame' | 'reload'> & {
      once(event: 'did-finish-load', listener: () => void): unknown
    }
}

interface ShellPagesOptions {
  /** The main window can be closed and made anew, so it is looked up for each message. */
  getMainWindow: () => PageWindow | null
  showMainWindow: () => void
  focusMainWindow: () => void
  widgetWindow: PageWindow
  getAllWindows: () => PageWindow[]
  /** On macOS, takes the focus from the application in front. */
  takeFocus: () => void
}

export type ShellPages = ReturnType<typeof createShellPages>

/** How the shell reaches its pages. What is meant for a window that is gone is dropped. */
export function createShellPages({
  getMainWindow,
  showMainWindow,
  focusMainWindow,
  widgetWindow,
  getAllWindows,
  takeFocus,
}: ShellPagesOptions) {
  return {
    isFromMainWindow: (sender: Sender) => getMainWindow()?.webContents.id === sender.id,
    isFromWidget: (sender: Sender) =>
      !widgetWindow.isDestroyed() && widgetWindow.webContents.id === sender.id,
    hasMainWindow: () => getMainWindow() !== null,
    showMainWindow,

    /** For a click in another window: the clinician wants to see the main one, whatever stands in front. */
    raiseMainWindow() {
      takeFocus()
      showMainWindow()
    },

    /** Brings an existing one forward: a window that was closed stays closed. */
    focusMainWindow() {
      if (!getMainWindow()) return
      takeFocus()
      focusMainWindow()
    },

    toWidget: <Channel extends keyof Events>(channel: Channel, ...value: Events[Channel]) =>
      sendToWindow(widgetWindow, channel, ...value),

    toMain: <Channel extends keyof Events>(channel: Channel, ...value: Events[Channel]) =>
      sendToWindow(getMainWindow(), channel, ...value),

    sendToMainWhenReady<Channel extends keyof Events>(channel: Channel, ...value: Events[Channel]) {
      const page = getMainWindow()?.webContents
      if (page) sendWhenLoaded(page, channel, ...value)
    },

    broadcastAuthState(isSignedIn: boolean) {
      for (const window of getAllWindows()) sendToWindow(window, 'auth:state-change', isSignedIn)
    },

    broadcastToOthers<Channel extends keyof Events>(
      sender: Sender,
      channel: Channel,
      ...value: Events[Channel]
    ) {
      for (const window of getAllWindows())
        if (!window.isDestroyed() && window.webContents.id !== sender.id)
          sendToWindow(window, channel, ...value)
    },
  }
}
