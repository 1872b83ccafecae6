import type { Consultation } from '../scripts/consultation.ts'
import { turnAt } from '../scripts/transcript.ts'
import { AudioMemory } from './audio-memory.ts'
import type { Recogniser, RecogniserOptions, Said, Sound, SpokenWord } from './recogniser.ts'

/** How far a conversation has come, and what was heard of its next word. All connections of a visit share it. */
export type Place = { turn: number; word: number; soundingMs: number }

type Options = RecogniserOptions & { script: Consultation; place: Place; wordMs: number }

const memories = new WeakMap<Place, AudioMemory<Place>>()

/** Reads a script out: every `wordMs` of sounding audio say one more word; silence says nothing. */
export class ReadOutScript implements Recogniser {
  readonly #options: Options
  readonly #memory: AudioMemory<Place>
  #words: SpokenWord[] = []
  #turn = 0

  constructor(options: Options) {
    this.#options = options
    this.#memory = memories.get(options.place) ?? new AudioMemory()
    memories.set(options.place, this.#memory)
    this.#memory.nextConnection()
  }

  hear({ samples, durationMs, isQuiet }: Sound, heardMs: number): void {
    if (isQuiet) return
    const newest = this.#options.place
    const known = this.#memory.recall(samples)
    if (!known) this.#memory.keep(samples, { ...newest })
    const place = known ? { ...known } : newest
    place.soundingMs += durationMs
    for (; place.soundingMs >= this.#options.wordMs; place.soundingMs -= this.#options.wordMs) {
      this.#sayWord(place, heardMs)
    }
  }

  understand(isOver: boolean): Said {
    const { speaker, language } = turnAt(this.#options.script, this.#turn)
    const words = [...this.#words]
    if (isOver) this.#words = []
    return { words, voice: speaker, language }
  }

  #sayWord(place: Place, heardMs: number): void {
    const { script, wordMs, onOtherVoice } = this.#options
    if (place.turn !== this.#turn && this.#words.length > 0) onOtherVoice()
    this.#turn = place.turn
    const words = turnAt(script, place.turn).text.split(' ')
    const text = words.at(place.word)
    // A renamed patient may have fewer names than words were already said.
    if (text !== undefined) {
      this.#words.push({ text, start: Math.max(0, Math.floor(heardMs - wordMs)), end: Math.ceil(heardMs) })
    }
    place.word += 1
    if (place.word < words.length) return
    onOtherVoice()
    place.turn += 1
    place.word = 0
  }
}
