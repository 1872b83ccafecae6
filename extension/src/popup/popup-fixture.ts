import type { PopupStateResponse } from '../shared/messages'

/** No call, no session, nothing to tell. */
export const NOTHING: PopupStateResponse = {
  activeCall: null,
  callOnTab: null,
  isSoundOpen: false,
  startFailure: null,
  appConnected: true,
  sessionLive: false,
  sessionPaused: false,
  mayRecord: true,
  starting: false,
  awaitingCallClick: false,
  alert: null,
  recordingStartedAt: null,
  recordedSeconds: null,
  shortcut: null,
  pinned: true,
  canStartInstantSession: true,
}
