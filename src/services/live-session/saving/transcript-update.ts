import { pickLockedLanguage } from '@/services/transcription'
import { buildTranscriptPayload, languageCodeSchema } from '@/services/visits'
import { liveDurationSeconds, type LiveVisit } from '../live-visit/records'

/** What a running recording saves of itself. Words that are still being spoken wait for the next time. */
export const transcriptUpdateOf = (id: number, live: LiveVisit, now = Date.now()) => ({
  id,
  transcription: buildTranscriptPayload(live.transcript, null, now),
  duration: liveDurationSeconds(live, now),
  detectedLanguage: languageCodeSchema.safeParse(pickLockedLanguage(live.transcript)).data,
  recordingInterruptions: live.recordingInterruptionsDirty ? [...live.recordingInterruptions] : undefined,
})
