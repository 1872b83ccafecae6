import type { SpokenWord } from '../recogniser.ts'
import { FRAME_MS, FRAME_SAMPLES, type SpeechReader } from './speech-reader.ts'
import { SteadyWords } from './steady-words.ts'

/** What is said until a long pause. It is read while it grows, as a whole only at pauses: long sound takes long. */
export class HeardTurn {
  readonly frames: Float32Array[]
  /** Frames since somebody spoke. */
  quiet = 0
  readonly #reader: SpeechReader
  readonly #startMs: number
  readonly #steady = new SteadyWords()
  #isBeingRead = false
  /** Frames until the last pause that was read, until the newest reading, and those in which the steady words were said. */
  #settled = 0
  #read = 0
  #steadyUntil = 0
  /** The whole turn, as long as a pause lasts. */
  #untilPause: Promise<string[]> | undefined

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

  /** The words that won't change any more. */
  get steadyWords(): SpokenWord[] {
    return this.#timed(this.#steady.shown, this.#steadyUntil)
  }

  /** Reads what was said since the last pause, if enough of it is new. True when there are more steady words. */
  async readOn(fewestFrames: number): Promise<boolean> {
    const until = this.frames.length
    if (this.#isBeingRead || until - this.#read < fewestFrames) return false
    this.#isBeingRead = true
    const from = this.#settled
    const words = await this.#wordsSince(from)
    this.#isBeingRead = false
    if (from !== this.#settled) return false
    const hasMore = this.#steady.add(words)
    // Two readings agree on what was said before the first of them.
    if (hasMore) this.#steadyUntil = this.#read
    this.#read = until
    return hasMore
  }

  /** Reads all until a pause. When nobody goes on, that is the finished turn. */
  async readPause(): Promise<boolean> {
    if (this.#untilPause) return false
    const until = this.frames.length
    this.#untilPause = this.#wordsSince(0)
    this.#steady.settle(await this.#untilPause)
    this.#settled = until
    this.#read = until
    this.#steadyUntil = until
    return true
  }

  async finish(): Promise<SpokenWord[]> {
    const words = await (this.#untilPause ?? this.#wordsSince(0))
    return this.#timed(words, this.frames.length - this.quiet)
  }

  async #wordsSince(start: number): Promise<string[]> {
    const frames = this.frames.slice(start)
    const sound = new Float32Array(frames.length * FRAME_SAMPLES)
    for (const [index, frame] of frames.entries()) sound.set(frame, index * FRAME_SAMPLES)
    const text = await this.#reader.read(sound)
    return text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word))
  }

  /** Nobody tells when each word was said: long ones get more of the time. */
  #timed(words: string[], frames: number): SpokenWord[] {
    const msALetter = (frames * FRAME_MS) / words.join('').length
    let end = this.#startMs
    return words.map((text) => {
      const start = end
      end += text.length * msALetter
      return { text, start: Math.round(start), end: Math.round(end) }
    })
  }
}
