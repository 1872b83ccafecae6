import { plainWords } from '../../scripts/plain-words.ts'

/**
 * The words that somebody is speaking. A reading errs where a word was cut off, so only what two readings in a row agree
 * on is steady, and it stays.
 */
export class SteadyWords {
  #last: string[] = []
  words: string[] = []

  /** True when this reading brought more of them. */
  add(reading: string[]): boolean {
    const steady = reading.slice(0, commonLength(reading, this.#last))
    this.#last = reading
    if (steady.length <= this.words.length) return false
    const isLonger = commonLength(this.words, steady) === this.words.length
    this.words = isLonger ? [...this.words, ...steady.slice(this.words.length)] : steady
    return true
  }
}

function commonLength(some: string[], others: string[]): number {
  const end = some.findIndex((word, index) => plainWords(word) !== plainWords(others[index] ?? ''))
  return end === -1 ? some.length : end
}
