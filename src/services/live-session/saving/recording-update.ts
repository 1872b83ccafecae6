import { pickLockedLanguage } from '@/services/transcription'
import { buildTranscriptPayload, languageCodeSchema, VISIT_STATUS } from '@/services/visits'
import { hasUnsavedTranscript, liveDurationSeconds, type LiveVisit } from '../live-visit/records'

/**
 * Whether this page has recorded what the backend does not hold. One that only shows the visit must send neither
 * transcript nor duration: another window may have saved more since.
 */
export const hasRecordedMore = (live: LiveVisit, now = Date.now()) =>
  live.visitStatus === VISIT_STATUS.InProgress ||
  hasUnsavedTranscript(live) ||
  liveDurationSeconds(live, now) !== live.saved.duration

/** In a window that has given way, others may have spoken since. */
function linesSoFar({ transcript, partialTurn }: LiveVisit) {
  if (!partialTurn) return transcript
  const before = transcript.findLastIndex(({ timestamp }) => timestamp <= partialTurn.timestamp)
  return transcript.toSpliced(before + 1, 0, partialTurn)
}

/** What a recording saves of itself, up to the word that is being spoken. */
export function recordingUpdateOf(live: LiveVisit, now = Date.now()) {
  return {
    transcription: buildTranscriptPayload(linesSoFar(live), null, 0),
    duration: liveDurationSeconds(live, now),
    detectedLanguage: languageCodeSchema.safeParse(pickLockedLanguage(live.transcript)).data,
    recordingInterruptions: live.recordingInterruptionsDirty ? [...live.recordingInterruptions] : undefined,
  }
}
