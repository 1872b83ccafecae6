import { setImmediate as otherWork } from 'node:timers/promises'
import type { Said } from '../recogniser.ts'
import { samplesOf } from '../samples.ts'
import { OwnWords } from './own-words.ts'
import { SAMPLE_RATE, type SpeechReader } from './speech-reader.ts'

/** Writes down recorded audio while it arrives. The audio itself is not kept. */
export class RecordedWords {
  readonly #recogniser: OwnWords
  readonly #turns: Promise<Said>[] = []
  #heard = Promise.resolve()

  constructor(reader: SpeechReader) {
    this.#recogniser = new OwnWords(reader, {
      onNews: (isOver) => {
        if (isOver) this.#endTurn()
      },
    })
  }

  hear(audio: Uint8Array): void {
    this.#heard = this.#heard.then(() => this.#hearInSeconds(audio))
  }

  /** All turns that were said so far. */
  async finish(): Promise<Said[]> {
    await this.#heard
    this.#endTurn()
    const turns = await Promise.all(this.#turns)
    return turns.filter(({ words }) => words.length > 0)
  }

  #endTurn(): void {
    this.#turns.push(this.#recogniser.understand(true))
  }

  async #hearInSeconds(audio: Uint8Array): Promise<void> {
    const samples = samplesOf(audio)
    for (let start = 0; start < samples.length; start += SAMPLE_RATE) {
      this.#recogniser.hear(samples.subarray(start, start + SAMPLE_RATE))
      await otherWork()
    }
  }
}
