import type { Said, SpokenWord } from './recogniser.ts'

const NOT_KNOWN_YET = 'PENDING'
/** About a second. Less is not enough to know a voice by. */
const WORDS_TO_KNOW_A_VOICE = 4

/** Whose a turn is as a whole, and whose each of its words. */
export type Labels = { turn: string; words: string[] }

/** The letters of one connection: each begins anew, with the voice that it knows first. */
export class Voices {
  readonly #most: number
  readonly #known: number[] = []
  readonly #told = new Map<number, { labels: Labels; said: Said }>()

  constructor(most: number) {
    this.#most = most
  }

  label(turnOrder: number, said: Said): Labels {
    const { words } = said
    const isLong = words.length >= WORDS_TO_KNOW_A_VOICE
    for (const { voice } of words) if (wordsOf(voice, words) >= WORDS_TO_KNOW_A_VOICE) this.#letter(voice)
    const known = (voice: number) =>
      isLong && this.#known.includes(voice) ? this.#letter(voice) : NOT_KNOWN_YET
    const labels = { turn: known(mostHeard(words)), words: words.map(({ voice }) => known(voice)) }
    this.#told.set(turnOrder, { labels, said })
    return labels
  }

  /** Earlier turns whose voices are known better by now. Each is told once. */
  revisions() {
    return [...this.#told].flatMap(([order, { labels, said }]) => {
      const words = said.words.map(({ voice }) => this.#letter(voice))
      if (words.join('') === labels.words.join('')) return []
      const revised = { turn: this.#letter(mostHeard(said.words)), words }
      this.#told.set(order, { labels: revised, said })
      return [{ order, said, labels: revised }]
    })
  }

  #letter(voice: number): string {
    if (!this.#known.includes(voice)) this.#known.push(voice)
    return String.fromCodePoint(65 + Math.min(this.#known.indexOf(voice), this.#most - 1))
  }
}

const wordsOf = (voice: number, words: SpokenWord[]) => words.filter((word) => word.voice === voice).length

/** A turn has one label, however many people speak in it. */
const mostHeard = (words: SpokenWord[]) =>
  words.reduce(
    (most, { voice }) => (wordsOf(voice, words) > wordsOf(most, words) ? voice : most),
    words[0]?.voice ?? 0,
  )
