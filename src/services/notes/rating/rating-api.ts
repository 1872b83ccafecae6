import { z } from 'zod'
import { readRecord, unread } from '@/config/backend/answers'
import { apiClient, REPEATABLE } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'

export const NOTE_RATING = { Up: 'up', Down: 'down' } as const
type Rating = (typeof NOTE_RATING)[keyof typeof NOTE_RATING]

/** In the order in which they are offered. */
export const NOTE_RATING_REASONS = [
  'inaccurate',
  'missing_information',
  'wrong_format',
  'too_long',
  'too_short',
  'other',
] as const
export type NoteRatingReason = (typeof NOTE_RATING_REASONS)[number]

const noteRatingSchema = z.object(
  unread({
    id: z.number(),
    noteId: z.number(),
    rating: z.enum(NOTE_RATING),
    reasons: z.array(z.enum(NOTE_RATING_REASONS)),
    hasComment: z.boolean(),
    createdAt: z.string(),
  }),
)

export const rateNote = ({ noteId, rating }: { noteId: number; rating: Rating }) =>
  readRecord(noteRatingSchema, apiClient.post(`notes/${noteId}/rating`, { rating }, REPEATABLE))

interface RatingReasons {
  noteId: number
  reasons: NoteRatingReason[]
  comment: string | null
}

export const submitRatingReasons = ({ noteId, ...reasons }: RatingReasons) =>
  readRecord(noteRatingSchema, apiClient.post(`notes/${noteId}/rating/reasons`, reasons, REPEATABLE))

// Another page may have sent the same already.

export const isAlreadyRated = (error: unknown) => apiErrorCode(error) === 'note_already_rated'

export const areReasonsAlreadySubmitted = (error: unknown) =>
  apiErrorCode(error) === 'note_rating_reasons_already_submitted'
