import { z } from 'zod'
import type { PendingAudio } from '../pending-audio'
import { partSchema, type Recording } from '../recording'

/** What the next page has to know of a recording to go on with it, beside its audio. */
export const keptRecordingSchema = z.object({
  id: z.string(),
  visitId: z.number(),
  part: partSchema,
  pieceBytes: z.number(),
  lastAudioAt: z.number(),
  ended: z.boolean(),
  stretches: z.array(z.object({ from: z.number(), to: z.number() })),
  earlierEnd: z.number().optional(),
})
export type KeptRecording = z.infer<typeof keptRecordingSchema>

/** As it is now: it goes on while this is written down. */
export function toKept(recording: Recording): KeptRecording {
  const { id, visitId, pieceBytes, lastAudioAt, ended, endAwaited, audio, earlier, earlierEnd } = recording
  const part = { ...recording.part }
  const stretches = [...(earlier?.stretches ?? []), ...audio.stretches]
  // Nobody will tell the next page that the visit's end got through.
  return { id, visitId, part, pieceBytes, lastAudioAt, ended: ended || endAwaited, stretches, earlierEnd }
}

export function fromKept(kept: KeptRecording, audio: PendingAudio, onDisk: number): Recording {
  const { id, visitId, part, pieceBytes, lastAudioAt, ended, earlierEnd = audio.end } = kept
  const now = { isSending: false, endAwaited: false, isLeft: true, earlierEnd }
  return { id, visitId, part, pieceBytes, lastAudioAt, ended, audio, onDisk, ...now }
}
