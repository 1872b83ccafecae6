import type { MessageHandlers } from '../bridge/handlers'
import type { PageLines } from '../bridge/page-lines'
import type { DictateActivity, NotchState } from '../shared/bridge-records'
import { IDLE_DICTATE_ACTIVITY } from '../shared/dictate-defaults'
import { SESSION_FAULTS } from './session-card'
import * as session from './session-state'
import { setStartableVisits } from './startable-visits'

interface MirrorOptions {
  pages: Pick<PageLines, 'toWidget'>
  removeToast: (cardId: string) => void
  dictateController: { finishLatched: () => void }
  onWidgetLoaded: (listener: () => void) => void
  isSignedIn: () => boolean
  onSignOut: (listener: () => void) => void
}

const IDLE: NotchState = { mode: 'idle' }

/**
 * The main window's page tells what its session does; the shell keeps that and shows it in the widget. The page reports
 * changes only, so a widget that loads later is told again.
 */
export function mirrorMessages({ pages, removeToast, dictateController, ...shell }: MirrorOptions) {
  let latestSession = IDLE
  let latestActivity: DictateActivity = IDLE_DICTATE_ACTIVITY

  shell.onWidgetLoaded(() => {
    if (latestSession.mode !== 'idle') pages.toWidget('notch:state-change', latestSession)
    if (latestActivity.state !== 'idle') pages.toWidget('dictate:activity-changed', latestActivity)
  })

  function keep(state: NotchState) {
    // What was wrong with a session is past with it. In the widget, an old fault would keep the next reminder away.
    if (latestSession.mode !== 'idle' && state.mode === 'idle') SESSION_FAULTS.forEach(removeToast)
    latestSession = state
  }

  function forgetSession() {
    session.setSessionMode('idle')
    keep(IDLE)
  }

  // The next person must not see whose visit it was.
  shell.onSignOut(() => {
    forgetSession()
    pages.toWidget('notch:state-change', IDLE)
  })

  const tellStarting = (isStarting: boolean) => pages.toWidget('session:start-pending-changed', isStarting)

  return {
    'notch:state-change': (_sender, state) => {
      // A page that signs out still reports how its recording stops.
      if (!shell.isSignedIn() && state.mode !== 'idle') return
      session.applyNotchMode(state.mode)
      keep(state)
      if (state.mode !== 'idle') {
        removeToast('meeting-detected')
        // The session takes the microphone over. What was dictated until then is pasted.
        dictateController.finishLatched()
      }
      pages.toWidget('notch:state-change', state)
    },

    'notch:session-ended': () => {
      forgetSession()
      pages.toWidget('notch:session-ended')
    },

    'session:start-pending': (_sender, isPending) => {
      if (!isPending) {
        session.endPendingStart()
        tellStarting(false)
      } else if (session.beginPendingStart({ onCeiling: () => tellStarting(false) })) {
        removeToast('meeting-detected')
        tellStarting(true)
      }
    },

    'audio:set-upload-pending': (_sender, isPending: unknown) =>
      session.setAudioUploadPending(isPending === true),

    'typed-text:set-pending': (_sender, isPending: unknown) =>
      session.setTypedTextPending(isPending === true),

    'dictate:report-activity': (_sender, activity) => {
      latestActivity = activity
      pages.toWidget('dictate:activity-changed', activity)
    },

    'visits:sync-startable': (_sender, visits) => setStartableVisits(visits),
  } satisfies Partial<MessageHandlers>
}
