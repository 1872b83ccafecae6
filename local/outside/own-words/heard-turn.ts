import type { SpokenWord } from '../recogniser.ts'
import { FRAME_MS, FRAME_SAMPLES, type SpeechReader } from './speech-reader.ts'
import { SteadyWords } from './steady-words.ts'

/** Two people are not told apart. */
const ONLY_VOICE = 0

/** What is said until a long pause. It is read while it grows, as a whole only at pauses: long sound takes long. */
export class HeardTurn {
  readonly frames: Float32Array[]
  /** Frames since somebody spoke. */
  quiet = 0
  /** What was understood so far. */
  words: SpokenWord[] = []
  readonly #reader: SpeechReader
  readonly #startMs: number
  /** The whole turn, as long as a pause lasts. */
  #untilPause: Promise<SpokenWord[]> | undefined
  #beforePause: SpokenWord[] = []
  #pausedAt = 0
  #sincePause = new SteadyWords()
  #isBeingRead = false
  #readUntil = 0

  constructor(reader: SpeechReader, frames: Float32Array[], startMs: number) {
    this.#reader = reader
    this.frames = frames
    this.#startMs = startMs
  }

  hear(frame: Float32Array, isVoice: boolean): void {
    this.frames.push(frame)
    this.quiet = isVoice ? 0 : this.quiet + 1
    if (isVoice) this.#untilPause = undefined
  }

  /** Reads what was said since the last pause, if enough of it is new. True when more was understood. */
  async readOn(fewestFrames: number): Promise<boolean> {
    if (this.#isBeingRead || this.frames.length - this.#readUntil < fewestFrames) return false
    const pausedAt = this.#pausedAt
    this.#isBeingRead = true
    this.#readUntil = this.frames.length
    const words = await this.#read(pausedAt, this.frames.length)
    this.#isBeingRead = false
    if (pausedAt !== this.#pausedAt || !this.#sincePause.add(words.map(({ text }) => text))) return false
    const steady = this.#sincePause.words
    const said = words
      .slice(0, steady.length)
      .map((word, index) => ({ ...word, text: steady[index] ?? word.text }))
    this.words = [...this.#beforePause, ...said]
    return true
  }

  /** Reads all until a pause, which cuts no word off. When nobody goes on, that is the finished turn. */
  async readPause(): Promise<boolean> {
    if (this.#untilPause) return false
    const pausedAt = this.frames.length
    this.#untilPause = this.#read(0, pausedAt)
    this.#beforePause = await this.#untilPause
    this.#pausedAt = pausedAt
    this.#sincePause = new SteadyWords()
    this.words = this.#beforePause
    return true
  }

  finish(): Promise<SpokenWord[]> {
    return this.#untilPause ?? this.#read(0, this.frames.length)
  }

  /** Nobody tells when each word was said: long ones get more of the time. */
  async #read(from: number, until: number): Promise<SpokenWord[]> {
    const sound = new Float32Array((until - from) * FRAME_SAMPLES)
    for (const [index, frame] of this.frames.slice(from, until).entries())
      sound.set(frame, index * FRAME_SAMPLES)
    let end = this.#startMs + from * FRAME_MS
    const untilMs = this.#startMs + (until - this.quiet) * FRAME_MS
    const text = await this.#reader.read(sound)
    const words = text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word))
    const msALetter = (untilMs - end) / words.join('').length
    return words.map((word) => {
      const start = end
      end += word.length * msALetter
      return { text: word, start: Math.round(start), end: Math.round(end), voice: ONLY_VOICE }
    })
  }
}
