import type { Language } from '../scripts/consultation.ts'

/** Times in ms of the connection's audio. */
export type SpokenWord = {
  text: string
  start: number
  end: number
  /** Any number that stays the same for one person. */
  voice: number
}

export type Said = { words: SpokenWord[]; language: Language }

/**
 * Understands speech, for one connection. It says when there is news; what becomes of its answers is the speech
 * service's affair (`speech-session.ts`).
 */
export type Recogniser = {
  /** Takes the next sound: 16-bit samples, one channel. */
  hear: (samples: Int16Array) => void
  /**
   * All that was said since the last turn was over, up to the sound that it has just got. It may take its time: the
   * service waits, and keeps the answers in order. With `isOver` the next word begins another turn.
   */
  understand: (isOver: boolean) => Said | Promise<Said>
}

export type RecogniserOptions = {
  sampleRate: number
  /** A pause of so many ms may be the end of a turn; the longer one is. Whoever understands decides what isn't given. */
  minTurnSilence?: number
  maxTurnSilence?: number
  /** Call it when there is more to understand; with `true` when a turn is over. */
  onNews: (isOver: boolean) => void
}
