import { ERROR_CODE } from '@/config/monitoring/error-reports'
import type { TextKey } from '@/i18n'
import type { ShownInterruption } from '@/components/live-session/interruption-icons'
import type { RecordedElsewhere } from '@/services/live-session/records'
import { LIVE_TRANSCRIPTION_STATUS, type LiveTranscriptionStatus } from '@/services/transcription/records'
import {
  isPausedVisitStatus,
  isPlannedVisitStatus,
  isRunningVisitStatus,
  type VisitStatus,
} from '@/services/visits/records'

/** What is known of the session on screen. */
export interface SessionFacts {
  visitStatus: VisitStatus
  transcriptionStatus: LiveTranscriptionStatus
  /** Paused by a fault. */
  sessionInterrupted: boolean
  interruptionCategory: ShownInterruption | null
  saveFailureLocked: boolean
  transcriptionUnavailable: boolean
  completionInProgress: boolean
  /** When this page doesn't record it. */
  recordedBy: RecordedElsewhere['by'] | null
  /** The recording itself goes to the backend, so it can go on without a connection. */
  recordsAudio: boolean
  isOnline: boolean
  isDesktopApp: boolean
}

/** What the page makes of it. */
export function viewSession(facts: SessionFacts) {
  const { IDLE, CONNECTING, RECONNECTING, AUTO_RECONNECTING } = LIVE_TRANSCRIPTION_STATUS
  const { visitStatus, transcriptionStatus, saveFailureLocked, recordsAudio, isOnline } = facts
  const isPending = isPlannedVisitStatus(visitStatus)
  const isRecording = isRunningVisitStatus(visitStatus)
  const isPaused = isPausedVisitStatus(visitStatus)
  const isConnecting = transcriptionStatus === CONNECTING
  const isReconnecting = transcriptionStatus === RECONNECTING || transcriptionStatus === AUTO_RECONNECTING
  const isBusyConnecting = isConnecting || transcriptionStatus === RECONNECTING
  const isInterrupted = isPaused && facts.sessionInterrupted
  /** Of an interrupted session; a lost connection when nothing else is known. */
  const interruption = isInterrupted ? (facts.interruptionCategory ?? 'network') : null
  /** Nothing is transcribed, but the microphone is on: nobody may believe that they speak in private. */
  const isAudioKept = isInterrupted && transcriptionStatus === AUTO_RECONNECTING
  const recordedBy = isRecording ? null : facts.recordedBy
  return {
    isPending,
    isRecording,
    isPaused,
    /** Opened here, but not recorded since: who has just asked for it may believe that it listens. */
    isNotHeardYet: isPaused && transcriptionStatus === IDLE && !facts.completionInProgress,
    isConnecting,
    isReconnecting,
    isInterrupted,
    interruption,
    isAudioKept,
    isPausable: isRecording || isAudioKept,
    recordedBy,
    /** Sound is being captured right now. */
    showsRecording: recordedBy !== null || (isRecording && !isConnecting && !isReconnecting),
    isRecordingOffline: recordsAudio && !isPending && !isOnline && !isInterrupted,
    /** The page has to help with the browser's permission; in the desktop application the shell does. */
    isMicDeniedByBrowser: interruption === 'microphoneDenied' && !facts.isDesktopApp,
    isPlayPauseDisabled:
      recordedBy === 'stoppingDevice' ||
      isBusyConnecting ||
      saveFailureLocked ||
      (isPaused && !isAudioKept && !isOnline && !recordsAudio),
    isEndDisabled: isBusyConnecting || saveFailureLocked,
  }
}
export type SessionView = ReturnType<typeof viewSession>

type Locks = Pick<SessionFacts, 'saveFailureLocked' | 'transcriptionUnavailable'>

/** The page's answer to "does it record?": a text with what goes into it. */
export function sessionStatusText(locks: Locks, view: SessionView): [TextKey, { code?: string }?] {
  if (view.recordedBy) return [`visits.recordingElsewhere.${view.recordedBy}`]
  if (locks.saveFailureLocked) {
    return ['visits.saveFailureLock.status', { code: ERROR_CODE.REPEATED_AUTOSAVE_FAILURE }]
  }
  if (locks.transcriptionUnavailable) {
    return ['visits.transcriptionUnavailable.status', { code: ERROR_CODE.TRANSCRIPTION_UNAVAILABLE }]
  }
  if (view.interruption) return [`visits.interruption.reasons.${view.interruption}.statusLabel`]
  if (view.isRecordingOffline) {
    return [view.isRecording ? 'visits.uploadPending.recording' : 'visits.uploadPending.paused']
  }
  if (view.isReconnecting) return ['visits.reconnecting']
  // What is said now is not heard yet.
  if (view.isConnecting) return ['browserExtension.toolbar.starting']
  return [view.isRecording ? 'visits.recording' : 'visits.paused']
}

/** The same in a word, beside the recorded time. */
export function recordedTimeLabel(view: SessionView): TextKey {
  if (view.recordedBy) return `visits.recordingElsewhere.${view.recordedBy}`
  if (view.isAudioKept) return 'visits.reconnecting'
  return view.isRecording ? 'visits.transcript.recording' : 'visits.transcript.paused'
}
