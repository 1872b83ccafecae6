import type { Send } from '../bridge/send-to-page'
import type { ToastPayload } from '../shared/bridge-records'

interface WidgetWindow {
  isDestroyed(): boolean
  isVisible(): boolean
  webContents: {
    send: Send
    on(
      event: 'did-start-navigation',
      listener: (navigation: { isMainFrame: boolean; isSameDocument: boolean }) => void,
    ): unknown
    on(event: 'render-process-gone', listener: () => void): unknown
  }
}

interface NotificationRouterOptions {
  widgetWindow: WidgetWindow | null
  sendToToast: (card: ToastPayload) => void
  removeFromToast: (cardId: string) => void
}

export const pickNotificationChannel = (widgetAccepts: boolean, isWidgetVisible: boolean) =>
  widgetAccepts && isWidgetVisible ? 'widget' : 'toast'

/** Shows each card in one window: the widget when it is on screen and takes cards, else the toast window. */
export function createNotificationRouter({
  widgetWindow,
  sendToToast,
  removeFromToast,
}: NotificationRouterOptions) {
  let widgetAccepts = false
  const liveWidget = () => (widgetWindow?.isDestroyed() ? null : widgetWindow)

  // A page that is reloaded or has crashed cannot say that its cards are gone.
  widgetWindow?.webContents.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
    if (isMainFrame && !isSameDocument) widgetAccepts = false
  })
  widgetWindow?.webContents.on('render-process-gone', () => void (widgetAccepts = false))

  return {
    deliver(card: ToastPayload) {
      const widget = liveWidget()
      const channel = pickNotificationChannel(widgetAccepts, widget?.isVisible() ?? false)
      if (channel === 'widget') widget?.webContents.send('widget:notification-push', card)
      else sendToToast(card)
    },

    /** Whichever window showed it. */
    remove(cardId: string) {
      removeFromToast(cardId)
      liveWidget()?.webContents.send('widget:notification-remove', cardId)
    },

    setWidgetAccepts: (accepts: boolean) => void (widgetAccepts = accepts),
  }
}
