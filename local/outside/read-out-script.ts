import { setTimeout as pause } from 'node:timers/promises'
import type { Consultation } from '../scripts/consultation.ts'
import { turnAt } from '../scripts/transcript.ts'
import { AnswerMoments } from './answer-moments.ts'
import { AudioMemory } from './audio-memory.ts'
import type { Recogniser, RecogniserOptions, Said, SpokenWord } from './recogniser.ts'

/** How far a conversation has come, and what was heard of its next word. All connections of a visit share it. */
export type Place = { turn: number; word: number; soundingMs: number }

type Options = RecogniserOptions & {
  script: Consultation
  place: Place
  wordMs: number
  /** So long the real service thinks about an answer. */
  answerMs: number
  /** Where one person speaks alone, what was understood also comes while they go on. */
  isSteady: boolean
}

const QUIETEST_SOUND = 100

const memories = new WeakMap<Place, AudioMemory<Place>>()

/**
 * Reads a script out: every `wordMs` of sounding audio say one more word; silence says nothing. Its answers are as late
 * and as few as those of the real service: see `AnswerMoments`. And a question is answered at once, before the service
 * could take it as a turn of its own.
 */
export class ReadOutScript implements Recogniser {
  readonly #options: Options
  readonly #memory: AudioMemory<Place>
  readonly #moments: AnswerMoments
  #heardMs = 0
  #words: SpokenWord[] = []
  #turn = 0

  constructor(options: Options) {
    this.#options = options
    this.#memory = memories.get(options.place) ?? new AudioMemory()
    memories.set(options.place, this.#memory)
    this.#memory.nextConnection()
    this.#moments = new AnswerMoments(options)
  }

  hear(samples: Int16Array): void {
    const durationMs = (samples.length / this.#options.sampleRate) * 1000
    const isQuiet = samples.every((sample) => Math.abs(sample) < QUIETEST_SOUND)
    this.#heardMs += durationMs
    if (!isQuiet) this.#sayOn(samples, durationMs)
    const moment = this.#moments.hear(durationMs, isQuiet)
    if (moment) this.#options.onNews(moment === 'over')
  }

  async understand(isOver: boolean): Promise<Said> {
    if (isOver) this.#moments.nextTurn()
    const { language } = turnAt(this.#options.script, this.#turn)
    const words = [...this.#words]
    if (isOver) this.#words = []
    await pause(this.#options.answerMs)
    return { words, language }
  }

  #sayOn(samples: Int16Array, durationMs: number): void {
    const newest = this.#options.place
    const known = this.#memory.recall(samples)
    if (!known) this.#memory.keep(samples, { ...newest })
    const place = known ? { ...known } : newest
    place.soundingMs += durationMs
    for (; place.soundingMs >= this.#options.wordMs; place.soundingMs -= this.#options.wordMs) {
      this.#sayWord(place)
    }
  }

  #sayWord(place: Place): void {
    const { script, wordMs, onNews } = this.#options
    const isAnswer = place.turn === this.#turn + 1 && isAnsweredAtOnce(script, this.#turn)
    if (place.turn !== this.#turn && !isAnswer && this.#words.length > 0) onNews(true)
    this.#turn = place.turn
    const { speaker, text: spoken } = turnAt(script, place.turn)
    const words = spoken.split(' ')
    const text = words.at(place.word)
    // A renamed patient may have fewer names than words were already said.
    if (text !== undefined) {
      const start = Math.max(0, Math.floor(this.#heardMs - wordMs))
      this.#words.push({ text, start, end: Math.ceil(this.#heardMs), voice: speaker })
    }
    place.word += 1
    if (place.word < words.length) return
    if (!isAnsweredAtOnce(script, place.turn)) onNews(true)
    place.turn += 1
    place.word = 0
  }
}

const isAnsweredAtOnce = (script: Consultation, turn: number) =>
  turnAt(script, turn).text.endsWith('?') && turnAt(script, turn).speaker !== turnAt(script, turn + 1).speaker
