import { z } from 'zod'
import { LANGUAGE_CODE } from '@desktop/languages'
import { speakerLabelSchema, storedSpeakerSchema } from './speakers'

export const languageCodeSchema = z.enum(LANGUAGE_CODE)

/** How long the live transcript of a visit runs that the backend transcribes itself. */
const LIVE_PREVIEW_SECONDS = 120

export const isLivePreviewDurationOver = (seconds: number) => seconds >= LIVE_PREVIEW_SECONDS

/** A saved line. */
export const transcriptEntrySchema = z.object({
  id: z.number().optional().catch(undefined),
  speaker: storedSpeakerSchema,
  text: z.string().catch(''),
  /** Seconds; lines of a live session carry the Unix time at which they arrived. */
  timestamp: z.number().catch(0),
  /** Position in the transcript, from 1. */
  order: z.number().optional().catch(undefined),
})
export type TranscriptEntry = z.infer<typeof transcriptEntrySchema>

/** A live utterance as the speech service sends it. */
export const transcriptTurnSchema = z.object({
  speaker: speakerLabelSchema,
  text: z.string(),
  /** Unix seconds with fractions, stamped on arrival. */
  timestamp: z.number(),
  languageCode: z.string().optional(),
  languageConfidence: z.number().optional(),
})
export type TranscriptTurn = z.infer<typeof transcriptTurnSchema>

/** A line as it is sent to the backend. */
export interface TranscriptLine {
  speaker: string
  text: string
  timestamp: number
  order: number
}

/** The transcript as it stands. Nothing is merged or dropped. */
export const buildTranscriptPayload = (
  turns: readonly Pick<TranscriptTurn, 'speaker' | 'text' | 'timestamp'>[],
): TranscriptLine[] =>
  turns.map(({ speaker, text, timestamp }, index) => ({ speaker, text, timestamp, order: index + 1 }))

/** A transcript that the backend went over again, with the words that it corrected. */
export const enhancedTranscriptionSchema = z.object({
  transcript: z.string(),
  unclassified: z.array(z.string()).catch([]),
  substitutions: z
    .array(z.object({ original: z.string(), corregido: z.string(), motivo: z.string() }))
    .catch([]),
})
export type EnhancedTranscription = z.infer<typeof enhancedTranscriptionSchema>

/** Access to the speech service, good for a short time. */
export const transcriptTokenSchema = z.object({ token: z.string() })

/** What helps the speech service to recognise the rest of the session. */
export const transcriptContextPromptSchema = z.object({
  /** The name of what was heard, for the console: a prompt helps in whatever language it is. */
  language: z.string().nullable().catch(null),
  prompt: z.string().nullable(),
})
export type TranscriptContextPrompt = z.infer<typeof transcriptContextPromptSchema>
