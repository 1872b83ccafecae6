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
  running: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  refreshing: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  capturing: LIVE_TRANSCRIPTION_STATUS.RUNNING,
  paused: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  capturingPaused: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  pausedStale: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  transcriptionUnavailable: LIVE_TRANSCRIPTION_STATUS.PAUSED,
  reconnecting: LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING,
  error: LIVE_TRANSCRIPTION_STATUS.ERROR,
}

export const toPublicStatus = (state: SessionState) =>
  state.name === 'connecting' && state.isReconnect
    ? LIVE_TRANSCRIPTION_STATUS.RECONNECTING
    : PUBLIC_STATUS[state.name]

/** The session stopped by itself. A pause that lasts too long is none. */
export function isInterruptionTransition(previous: SessionState, next: SessionState) {
  if (next.name === 'reconnecting') return previous.name !== 'reconnecting'
  return next.name === 'pausedStale' && previous.name !== 'paused' && previous.name !== 'capturingPaused'
}

/** Undefined for an event that interrupts nothing. */
export function interruptionReasonOf(event: SessionEvent): TranscriptionInterruptionReason | undefined {
  if (event.type === 'CONNECT_FAILED' && isMicError(event.error)) {
    return TRANSCRIPTION_INTERRUPTION_REASON.MIC_LOST
  }
  const reasons: Partial<Record<SessionEvent['type'], TranscriptionInterruptionReason>> =
    TRANSCRIPTION_INTERRUPTION_REASON
  return reasons[event.type]
}
