import { z } from 'zod'
import { keepInTab, takeFromTab } from '@/utils/storage/tab-memory'
import { PendingAudio } from '../pending-audio'
import type { Recording } from '../recording'
import { bytesIn, upTo, without } from '../stretches'
import type { AudioOnDisk } from './audio-on-disk'
import { fromKept, keptRecordingSchema, toKept } from './kept-recording'

/** Audio that waits survives a reload of the page: what the disk doesn't hold yet is kept in the tab. */
const MEMORY_KEY = 'halvend:audio-to-send'

const keptSchema = keptRecordingSchema.extend({
  onDisk: z.number(),
  /** The page that wrote it there. */
  page: z.string().optional(),
})

export function keepForReload(recordings: Recording[], disk?: AudioOnDisk) {
  const kept = recordings.map((recording): z.input<typeof keptSchema> => {
    return { ...toKept(recording), onDisk: recording.onDisk, page: disk?.page }
  })
  const audio = recordings.map((recording) => recording.audio.copyFrom(recording.onDisk))
  keepInTab(MEMORY_KEY, kept, audio)
}

export function recallAfterReload(disk?: AudioOnDisk): Recording[] {
  const memory = takeFromTab(MEMORY_KEY, z.array(keptSchema))
  if (!memory) return []
  return memory.about.map(({ onDisk, page, ...recording }, index) => {
    const { stretches, pieceBytes } = recording
    const earlier = upTo(stretches, onDisk)
    const later = without(stretches, 0, bytesIn(earlier))
    const audio = PendingAudio.offered(memory.parts[index] ?? new Uint8Array(), later, pieceBytes)
    return {
      ...fromKept(recording, audio, onDisk),
      earlier:
        disk && page
          ? { stretches: earlier, audio: disk.read({ ...recording, stretches: earlier }, page) }
          : undefined,
    }
  })
}
