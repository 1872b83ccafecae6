import type { Said } from './recogniser.ts'

const NOT_KNOWN_YET = 'PENDING'

/** The letters of one connection: each begins anew, with the voice that it knows first. */
export class Voices {
  readonly #most: number
  readonly #known: number[] = []
  readonly #told = new Map<number, { label: string; said: Said }>()

  constructor(most: number) {
    this.#most = most
  }

  label(turnOrder: number, said: Said): string {
    const label = said.isVoiceKnown ? this.#letter(said.voice) : NOT_KNOWN_YET
    this.#told.set(turnOrder, { label, said })
    return label
  }

  /** Earlier turns whose voice is known better by now. Each is told once. */
  revisions() {
    return [...this.#told].flatMap(([turn_order, { label, said }]) => {
      const speaker_label = this.#letter(said.voice)
      if (speaker_label === label) return []
      this.#told.set(turn_order, { label: speaker_label, said })
      return [{ turn_order, speaker_label, words: said.words }]
    })
  }

  #letter(voice: number): string {
    if (!this.#known.includes(voice)) this.#known.push(voice)
    return String.fromCodePoint(65 + Math.min(this.#known.indexOf(voice), this.#most - 1))
  }
}
