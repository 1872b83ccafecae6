import { pickLockedLanguage } from '@/services/transcription'
import { buildTranscriptPayload, isRunningVisitStatus, languageCodeSchema } from '@/services/visits'
import { hasUnsavedTranscript, liveDurationSeconds, type LiveVisit } from '../live-visit/records'
import { withLine } from '../live-visit/transcript-steps'

/**
 * Whether this page has recorded what the backend does not hold. One that only shows the visit must send neither
 * transcript nor duration: another window may have saved more since.
 */
export const hasRecordedMore = (live: LiveVisit, now = Date.now()) =>
  isRunningVisitStatus(live.visitStatus) ||
  hasUnsavedTranscript(live) ||
  liveDurationSeconds(live, now) !== live.saved.duration

/** What is being spoken counts as said once this page will not hear the rest. */
export function withLastWords(live: LiveVisit, saidAt = live.partialTurn?.timestamp ?? 0): LiveVisit {
  const { transcript, partialTurn } = live
  if (!partialTurn) return live
  const line = { ...partialTurn, timestamp: saidAt }
  return { ...live, transcript: withLine(transcript, line, Date.now()), partialTurn: null }
}

/** What a recording saves of itself. A line that is still being spoken follows once it is finished. */
export function recordingUpdateOf(live: LiveVisit, now = Date.now()) {
  return {
    transcription:
      live.transcript === live.saved.transcript ? undefined : buildTranscriptPayload(live.transcript),
    duration: liveDurationSeconds(live, now),
    detectedLanguage: languageCodeSchema.safeParse(pickLockedLanguage(live.transcript)).data,
    recordingInterruptions: live.recordingInterruptionsDirty ? [...live.recordingInterruptions] : undefined,
  }
}
