import { plainWords } from '../../scripts/plain-words.ts'

/**
 * The words of a turn that is still being spoken. A reading errs where a word was cut off, so only what two readings in
 * a row agree on is shown, and stays. At a pause no word is cut off: what is read there is settled.
 */
export class SteadyWords {
  #settled: string[] = []
  #last: string[] = []
  #steady: string[] = []

  get shown(): string[] {
    return [...this.#settled, ...this.#steady]
  }

  settle(reading: string[]): void {
    this.#settled = reading
    this.#last = []
    this.#steady = []
  }

  /** Takes what is read after the settled words. True when there is more to show. */
  add(reading: string[]): boolean {
    const steady = reading.slice(0, commonLength(reading, this.#last))
    this.#last = reading
    if (steady.length <= this.#steady.length) return false
    const isLonger = commonLength(this.#steady, steady) === this.#steady.length
    this.#steady = isLonger ? [...this.#steady, ...steady.slice(this.#steady.length)] : steady
    return true
  }
}

function commonLength(some: string[], others: string[]): number {
  const end = some.findIndex((word, index) => plainWords(word) !== plainWords(others[index] ?? ''))
  return end === -1 ? some.length : end
}
