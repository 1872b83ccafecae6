import type { StreamingUpdateConfiguration } from 'assemblyai'
import { z } from 'zod'

/** What goes over a connection to the speech service. Its own names for it stand here alone. */

const labelSchema = z
  .union([z.string(), z.number().transform(String)])
  .nullish()
  .catch(null)

const wordSchema = z.object({
  start: z.number().optional(),
  end: z.number(),
  speaker: labelSchema,
})
export type SpeechWord = z.infer<typeof wordSchema>

/** Who says something, and where in the conversation. */
const voiceShape = {
  speaker_label: labelSchema,
  // Only helps to know what was heard, and from whom: a turn counts without it.
  words: z.array(wordSchema).optional().catch(undefined),
}

const turnSchema = z
  .object({
    type: z.literal('Turn'),
    transcript: z.string(),
    end_of_turn: z.boolean(),
    turn_order: z.number().optional(),
    language_code: z.string().nullish(),
    language_confidence: z.number().nullish(),
    ...voiceShape,
  })
  .transform((turn) => ({
    type: turn.type,
    transcript: turn.transcript,
    /** Dictation gets the end of a turn at once, and again when it is formatted. */
    isOver: turn.end_of_turn,
    order: turn.turn_order,
    label: turn.speaker_label,
    languageCode: turn.language_code ?? undefined,
    languageConfidence: turn.language_confidence ?? undefined,
    words: turn.words,
  }))
export type SpeechTurn = Omit<z.infer<typeof turnSchema>, 'type'>

const revisionSchema = z
  .object({ turn_order: z.number(), ...voiceShape })
  .transform(({ turn_order: order, speaker_label: label, words }) => ({ order, label, words }))
export type SpeakerRevision = z.infer<typeof revisionSchema>

export const speechMessageSchema = z.discriminatedUnion('type', [
  z
    .object({ type: z.literal('Begin'), expires_at: z.number().optional().catch(undefined) })
    .transform(({ type, expires_at: endsAt }) => ({ type, endsAtMs: endsAt && endsAt * 1_000 })),
  turnSchema,
  z.object({ type: z.literal('SpeakerRevision'), revisions: z.array(revisionSchema) }),
  z.object({ type: z.literal('Termination') }),
  z
    .object({ type: z.literal('Error'), error_code: z.number().optional() })
    .transform(({ type, error_code: code }) => ({ type, code })),
])
export type SpeechMessage = z.infer<typeof speechMessageSchema>

/** What helps the service to understand. What is missing stays as it was. */
export interface SpeechHints {
  keyterms?: string[]
  prompt?: string
  languages?: string[]
}

export const SAY = {
  hints: ({ keyterms, prompt, languages }: SpeechHints): StreamingUpdateConfiguration => ({
    type: 'UpdateConfiguration',
    keyterms_prompt: keyterms,
    prompt,
    language_codes: languages,
  }),
  endTurn: { type: 'ForceEndpoint' },
  terminate: { type: 'Terminate' },
} as const
