import { createHash } from 'node:crypto'

/**
 * What was said while a piece of audio was heard: the same audio says the same, also when a later connection gets it
 * once more. Audio that came twice by chance, such as an even tone, tells nothing.
 */
export class AudioMemory<What> {
  readonly #earlier = new Map<string, What | null>()
  readonly #now = new Map<string, What | null>()

  nextConnection(): void {
    for (const [audio, what] of this.#now) this.#earlier.set(audio, this.#earlier.has(audio) ? null : what)
    this.#now.clear()
  }

  recall(samples: Int16Array): What | null {
    return this.#earlier.get(fingerprint(samples)) ?? null
  }

  keep(samples: Int16Array, what: What): void {
    const audio = fingerprint(samples)
    this.#now.set(audio, this.#now.has(audio) ? null : what)
  }
}

const fingerprint = (samples: Int16Array) => createHash('sha1').update(samples).digest('base64')
