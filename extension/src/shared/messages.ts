// What worker, popup and call card say to each other.
import type {
  BackgroundStartFailure,
  CallPlatform,
  ExtensionAlertKind,
  ExtensionInterruptionCause,
  InstantSessionType,
  PopupOpenedBy,
  PopupViewKind,
  ReminderAction,
} from '@/services/browser-extension/types'

/** What the popup asks of the worker. `popup-state` is answered with the state to draw, each other with how it went. */
export type PopupRequest =
  | { type: 'popup-state'; tabId: number | null }
  | { type: 'start-session'; tabId: number }
  | { type: 'start-instant-session'; visitType: InstantSessionType }
  | { type: 'end-session' }
  | { type: 'view-session' }
  | { type: 'open-app' }
  | { type: 'open-support' }
  | { type: 'focus-call' }
  | { type: 'act-on-reminder'; reminderId: string }
  | { type: 'telehealth-instructions-shown' }
  | { type: 'popup-opened'; view: PopupViewKind; openedBy: PopupOpenedBy; platform: CallPlatform | null }

/** A call that the extension works with: nothing of its address. */
export interface ActiveCall {
  platform: CallPlatform
  tabId: number
}

export interface StartFailure {
  reason: BackgroundStartFailure
  tabId: number
}

export interface PopupAlert {
  kind: ExtensionAlertKind
  /** When it happens or happened, in milliseconds. */
  at: number
  /** Of an interruption alone. */
  cause?: ExtensionInterruptionCause
  name?: string | null
  reminderId?: string
  reminderAction?: ReminderAction
}

/** All that the popup draws from. */
export interface PopupStateResponse {
  activeCall: ActiveCall | null
  /** The call on the tab that the popup asked for. */
  callOnTab: CallPlatform | null
  startFailure: StartFailure | null
  appConnected: boolean
  sessionLive: boolean
  sessionPaused: boolean
  starting: boolean
  /** A page of the application waits for a click on the call's tab. */
  awaitingCallClick: boolean
  alert: PopupAlert | null
  recordingStartedAt: number | null
  recordedSeconds: number | null
  shortcut: string | null
  /** Null where the browser does not say. */
  pinned: boolean | null
  canStartInstantSession: boolean
}

export interface PopupActionResponse {
  ok: boolean
  /** Why a start did not happen. */
  failure?: BackgroundStartFailure
  /** The session was ended while the application stayed in the background. */
  ended?: boolean
  /** No page of the application could take the request. */
  appMissing?: boolean
}

/** The card in a call's page asks whether to show, or was closed there. */
export type CallCardRequest = { type: 'call-card-state' } | { type: 'dismiss-call-card' }

export interface CallCardState {
  type: 'call-card-state'
  show: boolean
  pinned: boolean | null
  shortcut: string | null
}
