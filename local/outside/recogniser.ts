import type { Language } from '../scripts/consultation.ts'

/** One message of audio: 16-bit samples, one channel. */
export type Sound = { samples: Int16Array; durationMs: number; isQuiet: boolean }

/** Times in ms of the connection's audio. */
export type SpokenWord = { text: string; start: number; end: number }

/** `voice` is any number that stays the same for one person. */
export type Said = { words: SpokenWord[]; voice: number; language: Language }

/**
 * Understands speech, for one connection. When it is asked, and what becomes of its answers, is the speech service's
 * affair (`speech-session.ts`).
 */
export type Recogniser = {
  /** Takes the next sound; `heardMs` is the length of all audio until its end. */
  hear: (sound: Sound, heardMs: number) => void
  /**
   * All that was said since the last turn was over, up to the sound that it has just got. It may take its time: the
   * service waits, and keeps the answers in order. With `isOver` the next word begins another turn.
   */
  understand: (isOver: boolean) => Said | Promise<Said>
  close?: () => void
}

export type RecogniserOptions = {
  sampleRate: number
  /** Call it when somebody else begins to speak: the turn until here is over. */
  onOtherVoice: () => void
}
