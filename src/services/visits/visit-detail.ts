import { z } from 'zod'
import { audioPartSchema } from './recording/audio-parts'
import { recordingInterruptionSchema } from './recording/interruptions'
import { TRANSCRIPTION_PIPELINE, transcriptionPipelineSchema, visitSchema } from './visit'
import { speakerProfileSchema } from './transcript/speakers'
import { enhancedTranscriptionSchema, transcriptEntrySchema } from './transcript/transcript'
import { noteSchema, type Note } from './visit-notes'

/** Longest personal notes and preparation notes. */
export const PERSONAL_NOTES_MAX_LENGTH = 10_000

export const TRANSCRIPTION_STATUS = {
  None: 'none',
  Uploading: 'uploading',
  Processing: 'processing',
  Ready: 'ready',
  Failed: 'failed',
} as const

export const ENHANCED_TRANSCRIPTION_STATUS = {
  None: 'none',
  Pending: 'pending',
  Ready: 'ready',
  Failed: 'failed',
} as const

// `transcriptEntries` and `note` are how older visits were stored.
const storedVisitSchema = visitSchema.extend({
  recordingInterruptions: z.array(recordingInterruptionSchema).nullish(),
  transcription: z.array(transcriptEntrySchema).nullish(),
  transcriptEntries: z.array(transcriptEntrySchema).nullish(),
  speakers: z.array(speakerProfileSchema).nullish().catch(null),
  notes: z.array(noteSchema).nullish(),
  note: noteSchema.nullish(),
  personalNotes: z.string().max(PERSONAL_NOTES_MAX_LENGTH).nullable(),
  /** Notes that were written before the session. */
  prepNotes: z.string().nullish(),
  enhancedTranscription: enhancedTranscriptionSchema.nullable().catch(null),
  enhancedTranscriptionStatus: z
    .enum(ENHANCED_TRANSCRIPTION_STATUS)
    .catch(ENHANCED_TRANSCRIPTION_STATUS.None),
  transcriptionPipeline: transcriptionPipelineSchema.catch(TRANSCRIPTION_PIPELINE.Realtime),
  transcriptionStatus: z.enum(TRANSCRIPTION_STATUS).catch(TRANSCRIPTION_STATUS.None),
  audioParts: z.array(audioPartSchema).optional().catch(undefined),
  /** A recording was added to a visit that already had one. */
  isAddedRecording: z.boolean().catch(false),
  transcriptAppendedAt: z.string().nullable().catch(null),
  notesDeletedAt: z.string().nullable().catch(null),
  isLinkedToCalendarEvent: z.boolean().catch(false),
})

/** One visit in full. Whatever shape it was stored in, readers see only `transcription` and `notes`. */
export const visitDetailSchema = storedVisitSchema.transform(({ transcriptEntries, note, ...visit }) => ({
  ...visit,
  transcription: visit.transcription ?? transcriptEntries ?? [],
  notes: (visit.notes ?? (note ? [note] : [])).map((each) => ({
    ...each,
    templateName: templateNameOf(each, visit.noteTemplate?.name),
  })),
}))
export type VisitDetail = z.infer<typeof visitDetailSchema>

function templateNameOf({ templateName, noteTemplateId }: Note, nameOfVisitTemplate: string | undefined) {
  const known = templateName ?? nameOfVisitTemplate
  return known ?? (noteTemplateId === null ? undefined : `Template #${noteTemplateId}`)
}
