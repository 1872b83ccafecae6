import { pickLockedLanguage } from '@/services/transcription'
import { buildTranscriptPayload, languageCodeSchema } from '@/services/visits/records'
import { hasUnsavedNotes, liveDurationSeconds, type LiveVisit } from '../live-visit/records'

/** What a recording saves of itself while it runs, up to the word that is being spoken. */
export const recordingUpdateOf = (id: number, live: LiveVisit, now = Date.now()) => ({
  id,
  transcription: buildTranscriptPayload(live.transcript, live.partialTurn, now),
  duration: liveDurationSeconds(live, now),
  detectedLanguage: languageCodeSchema.safeParse(pickLockedLanguage(live.transcript)).data,
  recordingInterruptions: live.recordingInterruptionsDirty ? [...live.recordingInterruptions] : undefined,
})

/** The same with the notes that were typed since they were saved, when there may be no other time. */
export const lastUpdateOf = (id: number, live: LiveVisit) => ({
  ...recordingUpdateOf(id, live),
  personalNotes: hasUnsavedNotes(live) ? live.personalNotes : undefined,
})
