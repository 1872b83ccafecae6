import type { SpokenWord } from '../recogniser.ts'
import { FRAME_MS, FRAME_SAMPLES, type SpeechReader } from './speech-reader.ts'
import { SteadyWords } from './steady-words.ts'

/** What one person says until a pause. It is read while it grows, and once more when it seems to be over. */
export class HeardTurn {
  readonly frames: Float32Array[]
  /** Frames since somebody spoke. */
  quiet = 0
  readonly #reader: SpeechReader
  readonly #startMs: number
  readonly #steady = new SteadyWords()
  #isBeingRead = false
  /** Frames of the newest reading, and of the one before it. */
  #read = 0
  #readBefore = 0
  #untilPause: Promise<string> | undefined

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

  /** The words that won't change any more. They had been said when the reading before the newest began. */
  get steadyWords(): SpokenWord[] {
    return this.#timed(this.#steady.shown, this.#readBefore)
  }

  /** Reads what is new when that is enough to be worth it. True when there are more steady words. */
  async readOn(fewestFrames: number): Promise<boolean> {
    if (this.#isBeingRead || this.frames.length - this.#read < fewestFrames) return false
    this.#isBeingRead = true
    const hasMore = await this.#follow(this.#readAll())
    this.#isBeingRead = false
    return hasMore
  }

  /** Reads until a pause. When nobody goes on, that is the whole turn. */
  readPause(): Promise<boolean> {
    if (this.#untilPause) return Promise.resolve(false)
    this.#untilPause = this.#readAll()
    return this.#follow(this.#untilPause, true)
  }

  async finish(): Promise<SpokenWord[]> {
    const text = await (this.#untilPause ?? this.#readAll())
    return this.#timed(wordsOf(text), this.frames.length - this.quiet)
  }

  async #follow(reading: Promise<string>, isAtPause = false): Promise<boolean> {
    const length = this.frames.length
    const hasMore = this.#steady.add(wordsOf(await reading), isAtPause)
    this.#readBefore = isAtPause ? length : this.#read
    this.#read = length
    return hasMore
  }

  #readAll(): Promise<string> {
    const sound = new Float32Array(this.frames.length * FRAME_SAMPLES)
    for (const [index, frame] of this.frames.entries()) sound.set(frame, index * FRAME_SAMPLES)
    return this.#reader.read(sound)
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

/** Without what is no word, such as a lone hyphen. */
const wordsOf = (text: string) => text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word))
