import { EXTENSION_ALERT, POPUP_OPENED_BY, POPUP_VIEW_KIND } from '@/services/browser-extension/constants'
import type { CallPlatform, PopupOpenedBy } from '@/services/browser-extension/types'
import type { PopupAlert, PopupStateResponse, StartFailure } from '../shared/messages'

/** The one thing that the popup shows. Its platform is null where no call is known. */
export type PopupView =
  | { kind: typeof POPUP_VIEW_KIND.STARTING; platform: CallPlatform | null }
  | {
      kind: typeof POPUP_VIEW_KIND.AWAITING_CALL_CLICK
      platform: CallPlatform | null
      shortcut: string | null
      needsPin: boolean
    }
  | {
      kind: typeof POPUP_VIEW_KIND.RECORDING
      platform: CallPlatform | null
      paused: boolean
      recordingStartedAt: number | null
      recordedSeconds: number | null
    }
  | { kind: typeof POPUP_VIEW_KIND.MAY_NOT_RECORD }
  | { kind: typeof POPUP_VIEW_KIND.START_FAILED; platform: CallPlatform | null; failure: StartFailure }
  | {
      kind: typeof POPUP_VIEW_KIND.CALL
      platform: CallPlatform
      /** The browser hands out a tab's sound only after a click of the clinician's own. */
      canCapture: boolean
      appConnected: boolean
      shortcut: string | null
      needsPin: boolean
    }
  | { kind: typeof POPUP_VIEW_KIND.CALL_ELSEWHERE; platform: CallPlatform }
  | { kind: typeof POPUP_VIEW_KIND.REMINDER; alert: PopupAlert; appConnected: boolean }
  | { kind: typeof POPUP_VIEW_KIND.NO_CALL; canStartInstantSession: boolean; needsPin: boolean }

export type ViewOf<Kind extends PopupView['kind']> = Extract<PopupView, { kind: Kind }>

/** The first that holds decides: what runs, then what went wrong, then what could be started. */
export function derivePopupView(state: PopupStateResponse, openedBy: PopupOpenedBy): PopupView {
  const { activeCall, callOnTab, startFailure, alert, appConnected, shortcut } = state
  const platform = activeCall?.platform ?? callOnTab
  const needsPin = state.pinned === false

  if (state.starting) return { kind: POPUP_VIEW_KIND.STARTING, platform }
  if (isCallAwaited(state, openedBy)) {
    return { kind: POPUP_VIEW_KIND.AWAITING_CALL_CLICK, platform, shortcut, needsPin }
  }
  if (state.sessionLive) {
    const { sessionPaused: paused, recordingStartedAt, recordedSeconds } = state
    return { kind: POPUP_VIEW_KIND.RECORDING, platform, paused, recordingStartedAt, recordedSeconds }
  }
  if (!state.mayRecord) return { kind: POPUP_VIEW_KIND.MAY_NOT_RECORD }
  if (startFailure) return { kind: POPUP_VIEW_KIND.START_FAILED, platform, failure: startFailure }
  if (callOnTab) {
    const canCapture = openedBy === POPUP_OPENED_BY.CLICK || state.isSoundOpen
    return { kind: POPUP_VIEW_KIND.CALL, platform: callOnTab, canCapture, appConnected, shortcut, needsPin }
  }
  if (activeCall) return { kind: POPUP_VIEW_KIND.CALL_ELSEWHERE, platform: activeCall.platform }
  if (alert?.kind === EXTENSION_ALERT.UPCOMING_SESSION) {
    return { kind: POPUP_VIEW_KIND.REMINDER, alert, appConnected }
  }
  const { canStartInstantSession } = state
  return { kind: POPUP_VIEW_KIND.NO_CALL, canStartInstantSession, needsPin }
}

/** A page of the application waits for a click in the call, and this is the place to say so. */
function isCallAwaited(state: PopupStateResponse, openedBy: PopupOpenedBy): boolean {
  if (!state.awaitingCallClick || (state.sessionLive && !state.sessionPaused)) return false
  if (state.callOnTab) return state.sessionPaused || openedBy === POPUP_OPENED_BY.AUTOMATICALLY
  return state.activeCall === null
}
