import { LEAST_CHUNK_SAMPLES, writePcm16 } from './pcm'

/**
 * Runs on the audio thread: gathers what it hears as 16 kHz PCM and hands it to the page about 20 times a
 * second. The page gets the buffer itself, so a new one is made for each message and nothing else.
 */

// The audio thread has its own globals, which the types of a page don't know.
declare const sampleRate: number
declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: typeof AudioWorkletProcessor): void

class AudioProcessor extends AudioWorkletProcessor {
  // The last block may reach beyond the chunk; blocks have 128 samples.
  readonly #audioBuffer = new Int16Array(LEAST_CHUNK_SAMPLES * 2)
  #totalSamples = 0

  constructor() {
    super()
    // The answer reaches the page behind everything that was heard by now.
    // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a port has one other end
    this.port.addEventListener('message', () => this.port.postMessage({ type: 'handedOver' }))
    this.port.start()
  }

  process([input]: Float32Array[][]) {
    const block = input?.[0]
    if (block) this.#totalSamples = writePcm16(block, sampleRate, this.#audioBuffer, this.#totalSamples)
    if (this.#totalSamples >= LEAST_CHUNK_SAMPLES) this.#post()
    return true
  }

  #post() {
    const data = this.#audioBuffer.buffer.slice(0, this.#totalSamples * 2)
    this.#totalSamples = 0
    this.port.postMessage({ type: 'audioData', data }, [data])
  }
}

registerProcessor('audio-processor', AudioProcessor)
