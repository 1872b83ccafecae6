import type { BrowserWindow } from 'electron'
import { sendWhenLoaded } from '../bridge/send-to-page'
import type { ToastPayload } from '../shared/bridge-records'

type ToastWindow = Pick<BrowserWindow, 'isDestroyed' | 'setIgnoreMouseEvents'> & {
  webContents: Parameters<typeof sendWhenLoaded>[0]
}

interface ToastCardsOptions<Window> {
  window: Window
  show: (window: Window) => void
  hide: (window: Window) => void
}

/** What the shell does with the toast window. Its page draws the cards and tells when the last one is gone. */
export function createToastCards<Window extends ToastWindow>({
  window,
  show,
  hide,
}: ToastCardsOptions<Window>) {
  /** Clicks reach the application behind; the page still hears where the pointer is. */
  const setIgnoreMouse = (isIgnoring: boolean) =>
    isIgnoring ? window.setIgnoreMouseEvents(true, { forward: true }) : window.setIgnoreMouseEvents(false)

  function sendToast(card: ToastPayload) {
    if (window.isDestroyed()) return
    // An earlier card may have left the window taking the mouse.
    setIgnoreMouse(true)
    show(window)
    sendWhenLoaded(window.webContents, 'toast:push', card)
  }

  return {
    sendToast,

    removeFromToast: (cardId: string) => {
      if (!window.isDestroyed()) sendWhenLoaded(window.webContents, 'toast:remove', cardId)
    },

    /** The height only says whether there are cards: the window keeps its size. */
    resizeToast(height: number) {
      if (window.isDestroyed()) return
      if (height > 0) show(window)
      else hide(window)
    },

    setToastIgnoreMouse(isIgnoring: boolean) {
      if (!window.isDestroyed()) setIgnoreMouse(isIgnoring)
    },

    showDebugToast: (title: string, body: string) =>
      sendToast({ id: 'debug-toast', kind: 'generic', title, body, sound: false }),
  }
}
