import { createHash } from 'node:crypto'

type Moment<What> = { order: number; what: What }

/**
 * What was said while a piece of audio was heard: the same audio says the same, also when a later connection gets it
 * once more. A client repeats audio in the order of speech, and before anything new. All else that sounds the same, such
 * as an even tone, does so by chance.
 */
export class AudioMemory<What> {
  readonly #earlier = new Map<string, Moment<What>>()
  readonly #now = new Map<string, Moment<What>>()
  #count = 0
  #reached = 0

  nextConnection(): void {
    for (const [audio, moment] of this.#now) this.#earlier.set(audio, moment)
    this.#now.clear()
    this.#reached = 0
  }

  recall(samples: Int16Array): What | undefined {
    const moment = this.#earlier.get(fingerprint(samples))
    if (!moment || moment.order <= this.#reached) return undefined
    this.#reached = moment.order
    return moment.what
  }

  keep(samples: Int16Array, what: What): void {
    this.#count += 1
    this.#reached = this.#count
    const audio = fingerprint(samples)
    const isUnique = !this.#now.has(audio)
    this.#now.set(audio, { order: isUnique ? this.#count : 0, what })
  }
}

const fingerprint = (samples: Int16Array) => createHash('sha1').update(samples).digest('base64')
