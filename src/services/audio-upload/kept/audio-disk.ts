import type { PlacedAudio } from '../stretches'
import type { KeptRecording } from './kept-recording'

/** A recording whose audio waits on disk. */
export interface DiskRecording extends KeptRecording {
  /** Whose patient is heard. */
  user: string
  /** The page that sends it, as long as it lives. */
  page: string
}

/** Each call does all that it says or nothing. It may fail, or never answer. */
export interface AudioDisk {
  recordings: () => Promise<DiskRecording[]>
  /**
   * Adds audio at the end, and lets go of what no longer waits. Does nothing once another page has the recording, nor
   * when the disk has lost what came before: then it says so.
   */
  save: (recording: DiskRecording, added: PlacedAudio | null) => Promise<'lost' | undefined>
  /** Hands a recording to another page and gives its audio, unless somebody else has it or it is too late by then. */
  take: (id: string, hand: { from: string; to: string; until: number }) => Promise<PlacedAudio[] | 'refused'>
  /** Does nothing once another page has the recording. */
  remove: (id: string, page: string) => Promise<void>
}

export interface PageWithDisk {
  disk: AudioDisk
  /** The name of this page among those that share the disk. */
  page: string
  livingPages: () => Promise<string[]>
  /** Undefined while nobody is signed in. */
  user: () => string | undefined
  /** Hears of a visit whose audio nobody will send, at least in part. */
  onLost: (visitId: number, user: string) => void
}
