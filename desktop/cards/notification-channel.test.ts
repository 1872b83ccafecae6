import { expect, test } from 'vitest'
import type { ToastPayload } from '../shared/bridge-records'
import { createNotificationRouter } from './notification-channel'

const CARD: ToastPayload = { id: 'a', kind: 'generic', title: 'Transcript ready', body: 'Ada', sound: false }
const RELOAD = { isMainFrame: true, isSameDocument: false }

function createWidget() {
  const listeners = new Map<string, (navigation: typeof RELOAD) => void>()
  const state = { isVisible: true, isDestroyed: false }
  const shown: string[] = []
  const router = createNotificationRouter({
    widgetWindow: {
      isDestroyed: () => state.isDestroyed,
      isVisible: () => state.isVisible,
      webContents: {
        send: (...[channel]: unknown[]) => void shown.push(String(channel)),
        on: (event: string, listener: (navigation: typeof RELOAD) => void) => listeners.set(event, listener),
      },
    },
    sendToToast: () => void shown.push('toast'),
    removeFromToast: () => void shown.push('toast:remove'),
  })
  return {
    state,
    shown,
    router,
    tell: (event: string, navigation = RELOAD) => listeners.get(event)?.(navigation),
  }
}

test('a card goes to the widget only while that is on screen and its page takes cards', () => {
  const { state, shown, router, tell } = createWidget()
  const deliver = () => router.deliver(CARD)
  deliver()
  router.setWidgetAccepts(true)
  deliver()
  tell('did-start-navigation', { ...RELOAD, isSameDocument: true })
  tell('did-start-navigation', { ...RELOAD, isMainFrame: false })
  deliver()
  state.isVisible = false
  deliver()
  state.isVisible = true
  tell('did-start-navigation')
  deliver()
  router.setWidgetAccepts(true)
  tell('render-process-gone')
  deliver()
  const widget = 'widget:notification-push'
  expect(shown).toEqual(['toast', widget, widget, 'toast', 'toast', 'toast'])
})

test('a card is removed from both windows, and a widget that is gone is left alone', () => {
  const { state, shown, router } = createWidget()
  router.remove(CARD.id)
  state.isDestroyed = true
  router.setWidgetAccepts(true)
  router.remove(CARD.id)
  router.deliver(CARD)
  expect(shown).toEqual(['toast:remove', 'widget:notification-remove', 'toast:remove', 'toast'])
})
