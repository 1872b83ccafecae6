import { pickLockedLanguage } from '@/services/transcription'
import { buildTranscriptPayload, languageCodeSchema, VISIT_STATUS } from '@/services/visits'
import { hasUnsavedTranscript, liveDurationSeconds, type LiveVisit } from '../live-visit/records'
import { rememberUnfinishedLine } from './kept-words'

/**
 * Whether this page has recorded what the backend does not hold. One that only shows the visit must send neither
 * transcript nor duration: another window may have saved more since.
 */
export const hasRecordedMore = (live: LiveVisit, now = Date.now()) =>
  live.visitStatus === VISIT_STATUS.InProgress ||
  // The last words before a pause may come after it was saved.
  live.partialTurn !== null ||
  hasUnsavedTranscript(live) ||
  liveDurationSeconds(live, now) !== live.saved.duration

/** What a recording saves of itself, up to the word that is being spoken. */
export function recordingUpdateOf(live: LiveVisit, now = Date.now()) {
  // Finished lines have the time of a whole millisecond.
  const spokenAt = now + 0.5
  if (live.partialTurn) rememberUnfinishedLine(spokenAt / 1_000)
  return {
    transcription: buildTranscriptPayload(live.transcript, live.partialTurn, spokenAt),
    duration: liveDurationSeconds(live, now),
    detectedLanguage: languageCodeSchema.safeParse(pickLockedLanguage(live.transcript)).data,
    recordingInterruptions: live.recordingInterruptionsDirty ? [...live.recordingInterruptions] : undefined,
  }
}
