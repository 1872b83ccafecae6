import type { MessageHandlers } from '../bridge/handlers'
import type { ShellPages } from '../bridge/shell-pages'
import type { AskedStart } from './asked-start'
import { isSessionInProgress, isSessionStarting } from './session-state'

interface StartOptions {
  pages: ShellPages
  askedStart: AskedStart
  isSignedIn: () => boolean
}

/**
 * Cards, reminders and the widget ask for sessions; the main window's page starts them, and asks first when one runs.
 * While a start is under way further ones are dropped.
 */
export function startMessages({ pages, askedStart, isSignedIn }: StartOptions) {
  /** An idle page can start where it is, behind the call. One with a session, or without a user, has a question to ask. */
  function bringMainForStart() {
    if (isSessionInProgress() || !isSignedIn()) pages.raiseMainWindow()
    else if (!pages.hasMainWindow()) pages.showMainWindow()
  }

  return {
    'toast:start-telehealth': (_sender, source) => {
      askedStart.ask({})
      bringMainForStart()
      if (!isSessionStarting()) pages.sendToMainWhenReady('main:request-start-telehealth', source)
    },

    'reminders:start': (_sender, request) => {
      askedStart.askForVisit(request.visitId)
      bringMainForStart()
      if (!isSessionStarting()) pages.sendToMainWhenReady('main:request-start-visit', request)
    },

    'reminders:start-from-event': (_sender, request) => {
      askedStart.ask({ event: request.event })
      if (isSessionStarting()) {
        pages.showMainWindow()
        return
      }
      bringMainForStart()
      pages.sendToMainWhenReady('main:request-start-visit-from-event', request)
    },

    'session:asked-start-missed': (_sender, visit) => askedStart.miss(visit),
    'session:asked-start-settled': () => askedStart.settle(),
  } satisfies Partial<MessageHandlers>
}
