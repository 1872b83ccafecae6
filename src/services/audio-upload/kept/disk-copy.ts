import { pause } from '@/utils/waiting'
import { createPump } from '../pump'
import type { Recording } from '../recording'
import { upTo } from '../stretches'
import type { PageWithDisk } from './audio-disk'
import { toKept } from './kept-recording'

/** A page that crashes loses no more. */
const SAVE_EVERY_MS = 2_000
const MOST_BYTES_AT_ONCE = 4_194_304
const LONGEST_WAIT_MS = 5_000

export type DiskCopy = ReturnType<typeof createDiskCopy>

/**
 * Writes to disk what the queue holds in memory, for the next page: this one may crash. The copy follows a little
 * behind, one step at a time, and no recording waits for it. Where the disk fails, the audio is in memory alone.
 */
export function createDiskCopy({ disk, page, user }: PageWithDisk) {
  let recordings = (): Recording[] => []
  /** What this page may have on disk. */
  const copied = new Set<string>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let savedAt = 0

  const { pump: save } = createPump(() => {
    clearTimeout(timer)
    timer = undefined
    savedAt = Date.now()
    // Full or broken: the next change tries again.
    return saveAll().catch(() => {})
  })

  /** Whatever the queue lets go of has to leave the disk, too. */
  function look() {
    for (const { id } of recordings()) copied.add(id)
  }

  async function saveAll() {
    look()
    for (const id of copied) {
      if (recordings().some((recording) => recording.id === id)) continue
      await disk.remove(id, page)
      copied.delete(id)
    }
    const owner = user()
    if (owner === undefined) return
    for (const recording of recordings()) if (!recording.earlier) await saveOne(recording, owner)
  }

  async function saveOne(recording: Recording, owner: string) {
    const { audio } = recording
    const wantedEnd = audio.end
    let isBehind
    do {
      const added = audio.nextFrom(recording.onDisk, MOST_BYTES_AT_ONCE)
      const end = added ? added.from + added.bytes.length : recording.onDisk
      const kept = { ...toKept(recording), stretches: upTo(audio.stretches, end) }
      const isLost = (await disk.save({ ...kept, user: owner, page }, added)) === 'lost'
      // The browser has emptied the disk. All of it is still here.
      recording.onDisk = isLost ? 0 : end
      isBehind = isLost || (added !== null && end < wantedEnd)
    } while (isBehind && recordings().includes(recording))
  }

  return {
    follow(list: () => Recording[]) {
      recordings = list
      look()
    },
    /** Another page has this recording. */
    letGo: (id: string) => void copied.delete(id),
    save,
    /** The same for whoever waits for it, though not for ever. */
    saveNow: () => Promise.race([save(), pause(LONGEST_WAIT_MS)]),
    saveSoon() {
      look()
      // In a hidden tab a timer may take a minute, while more audio comes all the time.
      if (Date.now() - savedAt >= SAVE_EVERY_MS) void save()
      else timer ??= setTimeout(() => void save(), SAVE_EVERY_MS)
    },
  }
}
