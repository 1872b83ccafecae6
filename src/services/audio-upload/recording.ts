import type { PendingAudio } from './pending-audio'

/**
 * Where the bytes of a recording go. One part takes them all, unless the storage or the backend closes it too
 * early: then the next part takes what is left.
 */
type Part =
  | NewPart
  | OpenPart
  | ClosedPart
  /** Nothing is left to send, but the visit's audio is not complete yet. */
  | { status: 'finished' }
  /** Refused in the middle. What is held waits for the next part, which begins when the recording goes on or ends. */
  | { status: 'refused' }
  /** Complete, or given up. */
  | { status: 'gone' }

export interface NewPart {
  status: 'new'
  clientId: string
}

export interface OpenPart {
  status: 'open'
  clientId: string
  id: number
  uploadUrl: string
  /** The storage holds so many; the next piece begins here. */
  sentBytes: number
  announcedAt: number
}

/** The storage takes no more; the backend was not told yet. */
export interface ClosedPart {
  status: 'closed'
  id: number
  /** Closed by its last piece. */
  isWhole: boolean
}

export interface Recording {
  visitId: number
  audio: PendingAudio
  part: Part
  pieceBytes: number
  lastAudioAt: number
  isSending: boolean
  /** No more audio will come. */
  ended: boolean
  /** The end of the visit is on its way, and with it the end of this recording. */
  endAwaited: boolean
}
