import { z } from 'zod'

// Speech recognition tells speakers apart without knowing who they are: speaker-1, speaker-2 and so on.

export const TRANSCRIPT_SPEAKER = {
  SPEAKER_1: 'speaker-1',
  SPEAKER_2: 'speaker-2',
  UNKNOWN: 'unknown',
} as const

const NUMBERED_SPEAKER = /^speaker-([1-9]\d*)$/

/** The N of `speaker-N`; null for anything else. */
export function speakerNumber(speaker: string) {
  const match = NUMBERED_SPEAKER.exec(speaker)
  return match ? Number(match[1]) : null
}

const isSpeakerLabel = (text: string) => text === TRANSCRIPT_SPEAKER.UNKNOWN || NUMBERED_SPEAKER.test(text)

/** For live turns and for the transcript that is sent. */
export const speakerLabelSchema = z.string().refine(isSpeakerLabel)

// Transcripts from before speaker numbers named the roles.
const OLD_LABELS = new Map<string, string>([
  ['DOCTOR', TRANSCRIPT_SPEAKER.SPEAKER_1],
  ['PATIENT', TRANSCRIPT_SPEAKER.SPEAKER_2],
])

const toSpeakerLabel = (stored: string) =>
  isSpeakerLabel(stored) ? stored : (OLD_LABELS.get(stored) ?? TRANSCRIPT_SPEAKER.UNKNOWN)

/**
 * For saved lines: never refuses one, because a transcript must stay readable. (`transform` would do the same
 * and make a long transcript ten times slower to open.)
 */
export const storedSpeakerSchema = z.string().overwrite(toSpeakerLabel).catch(TRANSCRIPT_SPEAKER.UNKNOWN)

export const SPEAKER_ROLE = { Lead: 'lead', Other: 'other' } as const

/** Who a numbered speaker turned out to be. */
export const speakerProfileSchema = z.object({
  speaker: z.string(),
  role: z.enum(SPEAKER_ROLE).catch(SPEAKER_ROLE.Other),
  name: z.string().nullable().catch(null),
  description: z.string().catch(''),
  /** Another profile's `speaker`, when both are one person. */
  sameAs: z.string().nullable().catch(null),
})
export type SpeakerProfile = z.infer<typeof speakerProfileSchema>
