import type { Consultation, ScriptedTurn } from '../scripts/consultation.ts'
import { turnAt } from '../scripts/transcript.ts'

/**
 * The audio drives the text: every `wordMs` of sounding audio say one more word of the script; silence says
 * nothing, and long silence ends a turn early.
 */

const WINDOW_MS = 50
const QUIETEST_SOUND = 100
const LONGEST_PAUSE_MS = 1_500

/** How far a conversation has come. It goes on there when its connection is replaced by another. */
export type Place = { turn: number; word: number }

export type SpokenWord = { text: string; start: number; end: number }

export type SpokenTurn = { order: number; script: ScriptedTurn; words: SpokenWord[]; isOver: boolean }

type Options = {
  script: Consultation
  place: Place
  sampleRate: number
  wordMs: number
  /** A word that nobody gets is not said: the next connection brings it. */
  isHeard: () => boolean
  /** Called for each new word, and once more when the turn is over. */
  onTurn: (turn: SpokenTurn) => void
}

export class SpokenTurns {
  readonly #options: Options
  readonly #samplesAWindow: number
  #rest = new Int16Array()
  #heardMs = 0
  #soundingMs = 0
  #quietMs = 0
  #order = 0
  #words: SpokenWord[] = []

  constructor(options: Options) {
    this.#options = options
    this.#samplesAWindow = Math.round((options.sampleRate * WINDOW_MS) / 1000)
  }

  get heardMs(): number {
    return this.#heardMs
  }

  hear(samples: Int16Array): void {
    const audio = new Int16Array(this.#rest.length + samples.length)
    audio.set(this.#rest)
    audio.set(samples, this.#rest.length)
    let start = 0
    for (; start + this.#samplesAWindow <= audio.length; start += this.#samplesAWindow) {
      this.#hearWindow(audio.subarray(start, start + this.#samplesAWindow))
    }
    this.#rest = audio.slice(start)
  }

  /** Ends a begun turn; its other words open the next one. */
  endTurn(): void {
    if (this.#words.length === 0) return
    this.#tell(true)
    this.#words = []
    this.#order += 1
  }

  #hearWindow(samples: Int16Array): void {
    this.#heardMs += WINDOW_MS
    if (samples.some((sample) => Math.abs(sample) >= QUIETEST_SOUND)) {
      this.#quietMs = 0
      this.#soundingMs += WINDOW_MS
      for (; this.#soundingMs >= this.#options.wordMs; this.#soundingMs -= this.#options.wordMs)
        this.#sayWord()
      return
    }
    this.#quietMs += WINDOW_MS
    if (this.#quietMs >= LONGEST_PAUSE_MS) this.endTurn()
  }

  #sayWord(): void {
    const { isHeard, place, script, wordMs } = this.#options
    if (!isHeard()) return
    const words = turnAt(script, place.turn).text.split(' ')
    const text = words.at(place.word)
    // A renamed patient may have fewer names than words were already said.
    if (text !== undefined) {
      this.#words.push({ text, start: Math.max(0, this.#heardMs - wordMs), end: this.#heardMs })
      this.#tell(false)
    }
    place.word += 1
    if (place.word < words.length) return
    this.endTurn()
    place.turn += 1
    place.word = 0
  }

  #tell(isOver: boolean): void {
    const { onTurn, place, script } = this.#options
    onTurn({ order: this.#order, script: turnAt(script, place.turn), words: this.#words, isOver })
  }
}
