import { z } from 'zod'
import { keepInTab, takeFromTab } from '@/utils/tab-memory'
import { PendingAudio } from './pending-audio'
import { partSchema, type Recording } from './recording'

/** Audio that waits survives a reload of the page. It is taken out as soon as the page is back. */
const MEMORY_KEY = 'halvend:audio-to-send'

const keptSchema = z.object({
  visitId: z.number(),
  part: partSchema,
  pieceBytes: z.number(),
  lastAudioAt: z.number(),
  ended: z.boolean(),
})

export function keepForReload(recordings: Recording[]) {
  const kept = recordings.map((recording): z.input<typeof keptSchema> => {
    const { visitId, part, pieceBytes, lastAudioAt, ended, endAwaited } = recording
    // Nobody will tell the next page that the visit's end got through.
    return { visitId, part, pieceBytes, lastAudioAt, ended: ended || endAwaited }
  })
  keepInTab(
    MEMORY_KEY,
    kept,
    recordings.map(({ audio }) => audio.copy()),
  )
}

export function recallAfterReload(): Recording[] {
  const memory = takeFromTab(MEMORY_KEY)
  const kept = z.array(keptSchema).safeParse(memory?.about)
  if (!memory || !kept.success) return []
  return kept.data.map((recording, index) => ({
    ...recording,
    audio: PendingAudio.offered(memory.parts[index] ?? new Uint8Array()),
    isSending: false,
    endAwaited: false,
  }))
}
