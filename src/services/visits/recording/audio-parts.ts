import { z } from 'zod'

export const AUDIO_PART_STATUS = {
  Uploading: 'uploading',
  Finished: 'finished',
  Discarded: 'discarded',
} as const

/** One resumable upload of recorded audio. */
export const audioPartSchema = z.object({
  id: z.number(),
  /** The part's place within the visit. */
  number: z.number(),
  status: z.enum(AUDIO_PART_STATUS),
  createdAt: z.string(),
})
export type AudioPart = z.infer<typeof audioPartSchema>

export const audioPartUploadSchema = audioPartSchema.extend({
  /** Receives the pieces. */
  uploadUrl: z.string(),
  /** The piece size that the backend wants. */
  pieceBytes: z.int().positive().optional(),
})
export type AudioPartUpload = z.infer<typeof audioPartUploadSchema>
