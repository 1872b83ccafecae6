import { isMicError } from '../failures'
import {
  LIVE_TRANSCRIPTION_STATUS,
  type LiveTranscriptionStatus,
  TRANSCRIPTION_INTERRUPTION_REASON,
  type TranscriptionInterruptionReason,
} from '../records'
import type { SessionEvent, SessionState, StateName } from './session-state'

/** What the outside learns of a session's states. */

const PUBLIC_STATUS: Record<StateName, LiveTranscriptionStatus> = {
  idle: LIVE_TRANSCRIPTION_STATUS.IDLE,
  connecting: LIVE_TRANSCRIPTION_STATUS.CONNECTING,
  awaitingLine: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  running: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  refreshing: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  capturing: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  paused: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  capturingPaused: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  pausedStale: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  transcriptionUnavailable: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  ending: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  reconnecting: LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING,
  error: LIVE_TRANSCRIPTION_STATUS.ERROR,
}

/** Only words from before a reload are still to come: the session has not begun here. */
export const isCatchingUp = (state: SessionState) => state.name === 'ending' && state.isCatchingUp === true

const isPauseWanted = (state: SessionState) => 'isPauseWanted' in state && state.isPauseWanted

export function toPublicStatus(state: SessionState) {
  if (isCatchingUp(state)) return LIVE_TRANSCRIPTION_STATUS.IDLE
  if (isPauseWanted(state)) return LIVE_TRANSCRIPTION_STATUS.PAUSED
  return 'isReconnect' in state && state.isReconnect
    ? LIVE_TRANSCRIPTION_STATUS.RECONNECTING
    : PUBLIC_STATUS[state.name]
}

/** The screen says that it records. */
export const saysRecording = (state: SessionState) =>
  toPublicStatus(state) === LIVE_TRANSCRIPTION_STATUS.RUNNING

/** What the microphone hears now belongs to the session. */
export const isListening = (state: SessionState) =>
  'capture' in state && toPublicStatus(state) !== LIVE_TRANSCRIPTION_STATUS.PAUSED

/** The session stopped by itself. */
export const isInterruptionTransition = (previous: SessionState, next: SessionState) =>
  next.name !== previous.name &&
  (next.name === 'reconnecting' || next.name === 'pausedStale') &&
  !isPauseWanted(next)

/** Undefined for an event that interrupts nothing. */
export function interruptionReasonOf(event: SessionEvent): TranscriptionInterruptionReason | undefined {
  if (event.type === 'CONNECT_FAILED' && isMicError(event.error)) {
    return TRANSCRIPTION_INTERRUPTION_REASON.MIC_LOST
  }
  const reasons: Partial<Record<SessionEvent['type'], TranscriptionInterruptionReason>> =
    TRANSCRIPTION_INTERRUPTION_REASON
  return reasons[event.type]
}
