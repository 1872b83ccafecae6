import { plainWords } from '../../scripts/plain-words.ts'

/**
 * The words of a turn that is still being spoken. Each reading begins with the turn, and errs where a word was cut off.
 * What two readings in a row agree on is shown, and stays.
 */
export class SteadyWords {
  #last: string[] = []
  #shown: string[] = []

  get shown(): string[] {
    return this.#shown
  }

  /** True when there is more to show. A reading that ends with a pause cuts no word off. */
  add(reading: string[], isAtPause: boolean): boolean {
    const steady = isAtPause ? reading : reading.slice(0, commonLength(reading, this.#last))
    this.#last = reading
    if (steady.length <= this.#shown.length) return false
    const isLonger = commonLength(this.#shown, steady) === this.#shown.length
    this.#shown = isLonger ? [...this.#shown, ...steady.slice(this.#shown.length)] : steady
    return true
  }
}

function commonLength(some: string[], others: string[]): number {
  const end = some.findIndex((word, index) => plainWords(word) !== plainWords(others[index] ?? ''))
  return end === -1 ? some.length : end
}
