import type { MessageHandlers } from '../bridge/handlers'
import type { ShellPages } from '../bridge/shell-pages'
import { isSessionInProgress, isSessionStarting } from './session-state'

/**
 * Cards, reminders and the widget ask for sessions; the main window's page starts them, and asks first when one runs.
 * While a start is under way further ones are dropped.
 */
export function startMessages({ pages }: { pages: ShellPages }) {
  /** An idle page can start where it is, behind the call. One with a session has a question to ask. */
  function bringMainForStart() {
    if (isSessionInProgress()) pages.raiseMainWindow()
    else if (!pages.hasMainWindow()) pages.showMainWindow()
  }

  return {
    'toast:start-telehealth': (_sender, source) => {
      bringMainForStart()
      if (!isSessionStarting()) pages.sendToMainWhenReady('main:request-start-telehealth', source)
    },

    'reminders:start': (_sender, request) => {
      bringMainForStart()
      if (!isSessionStarting()) pages.sendToMainWhenReady('main:request-start-visit', request)
    },

    'reminders:start-from-event': (_sender, request) => {
      if (isSessionStarting()) {
        pages.showMainWindow()
        return
      }
      // Whoever has just joined the meeting keeps the browser in front.
      if (!request.joinedMeet || isSessionInProgress()) bringMainForStart()
      pages.sendToMainWhenReady('main:request-start-visit-from-event', request)
    },
  } satisfies Partial<MessageHandlers>
}
