import type { PageWithDisk } from './audio-disk'
import { createDiskCopy } from './disk-copy'
import { createLeftAudio } from './left-audio'

export type AudioOnDisk = ReturnType<typeof keepOnDisk>

/** The disk as the queue of one page uses it. */
export function keepOnDisk(options: PageWithDisk) {
  const copy = createDiskCopy(options)
  return { page: options.page, ...copy, ...createLeftAudio(options, copy) }
}
