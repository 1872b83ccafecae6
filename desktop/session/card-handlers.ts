import type { MessageHandlers, RequestHandlers } from '../bridge/handlers'
import type { ShellPages } from '../bridge/shell-pages'
import type { DeviceSettings, ReminderSync, ToastPayload } from '../shared/bridge-records'
import { toSessionCard } from './session-card'
import { isSessionIdle } from './session-state'

export interface CardOptions {
  pages: ShellPages
  getSettings: () => DeviceSettings
  isSignedIn: () => boolean
  pushToast: (card: ToastPayload) => void
  removeToast: (cardId: string) => void
  resizeToast: (heightPx: number) => void
  setToastIgnoreMouse: (isIgnoring: boolean) => void
  setWidgetAcceptsNotifications: (accepts: boolean) => void
  reminderScheduler: { sync: (sync: ReminderSync) => void }
}

/** The cards that the main window's page asks for, and what a click on one leads to. */
export function createCardHandlers(options: CardOptions) {
  const { pages, pushToast, removeToast } = options
  /** Which visit each card about a finished transcript opens. */
  const finishedVisits = new Map<string, number>()

  const requests = {
    'session:can-start': () => isSessionIdle(),

    'notifications:transcript-ready': (sender, { visitId, title, body }) => {
      const isShown = pages.isFromMainWindow(sender) && options.isSignedIn() && isSessionIdle()
      if (!isShown) return false
      const id = `transcript-ready-${visitId}`
      finishedVisits.set(id, visitId)
      pushToast({ id, kind: 'generic', title, body, sound: false })
      return true
    },
  } satisfies Partial<RequestHandlers>

  const messages = {
    'toast:open-main': (_sender, cardId) => {
      pages.raiseMainWindow()
      removeToast(cardId)
      const visitId = finishedVisits.get(cardId)
      if (visitId === undefined) return
      finishedVisits.delete(cardId)
      pages.sendToMainWhenReady('main:request-open-visit', visitId)
    },
    'toast:resize': (_sender, heightPx) => options.resizeToast(heightPx),
    'toast:set-ignore-mouse': (_sender, isIgnoring) => options.setToastIgnoreMouse(isIgnoring),
    'widget:notifications-ready': (sender, isReady: unknown) => {
      if (pages.isFromWidget(sender)) options.setWidgetAcceptsNotifications(isReady === true)
    },

    'notifications:session-event': (_sender, notification) => {
      const card = toSessionCard(notification, options.getSettings())
      if (card) pushToast(card)
    },
    'reminders:start-failed': (_sender, { id, event }) =>
      pushToast({ id, kind: 'start-failed', event, sound: true }),
    'reminders:start-failed-clear': (_sender, cardId) => {
      if (cardId.startsWith('start-failed-')) removeToast(cardId)
    },
    'reminders:sync-visits': (_sender, sync) => options.reminderScheduler.sync(sync),
  } satisfies Partial<MessageHandlers>

  return { requests, messages }
}
