import type { OnMicChunk } from '../audio/mic-chain'
import { MIC_SOURCE } from '../records'
import { standIn } from '@/config/testing/stand-in'

const CHUNK_MS = 50
const SAMPLES = 800

class FakeTrack extends EventTarget {
  readyState = 'live'
  getSettings = () => ({ sampleRate: 48_000, deviceId: 'headset' })
  stop() {
    this.readyState = 'ended'
  }
}

class FakeStream {
  readonly track = new FakeTrack()
  getTracks = () => [this.track]
  getAudioTracks = () => [this.track]
}

/** The computer's microphones, one stream after the other. */
export class FakeMicrophone {
  readonly streams: FakeStream[] = []
  /** How loud it is now. What stays the same is the noise of the room. */
  level = 0.5
  /** Raised instead of giving a stream. */
  refusal: Error | null = null
  #chains = new Set<{ onChunk: OnMicChunk; input: AudioNode }>()
  /** What a busy page has not taken yet. */
  #late: (() => void)[] | null = null
  /** What else is heard with a microphone, by where it is connected. */
  #others = new Map<number[], AudioNode>()

  open = () => {
    if (this.refusal) return Promise.reject(this.refusal)
    const stream = new FakeStream()
    this.streams.push(stream)
    return Promise.resolve({ source: MIC_SOURCE.OS_DEFAULT, stream: standIn<MediaStream>(stream) })
  }

  createMicChain = (_context: AudioContext, _stream: MediaStream, onChunk: OnMicChunk) => {
    const chain = { onChunk, input: standIn<AudioNode>({}) }
    this.#chains.add(chain)
    return Promise.resolve({
      cleanup: () => void this.#chains.delete(chain),
      input: chain.input,
      readInputLevel: () => this.level,
      whenHandedOver: this.#handOver,
    })
  }

  /** Each number is a chunk of 50 ms that holds just this sample; from 100 on it sounds. */
  hear(...samples: number[]) {
    for (const sample of samples) {
      for (const { onChunk, input } of this.#chains) {
        const others = [...this.#others].map(([words, node]) => (node === input ? words.shift() : 0) ?? 0)
        const sum = others.reduce((total, other) => total + other, sample)
        this.#handOver(() => onChunk(new Int16Array(SAMPLES).fill(sum).buffer, CHUNK_MS, 0.5))
      }
    }
  }

  #handOver = (take: () => void) => {
    if (this.#late) this.#late.push(take)
    else take()
  }

  /** The page takes what it missed when the function that this gives is called. */
  keepPageBusy() {
    const late: (() => void)[] = (this.#late = [])
    return () => {
      this.#late = null
      for (const take of late) take()
    }
  }

  /** Each word is heard with one chunk. Gives the function that takes them away. */
  join(input: AudioNode, words: number[]) {
    this.#others.set(words, input)
    return () => void this.#others.delete(words)
  }

  unplug() {
    const track = this.streams.at(-1)?.track
    track?.stop()
    track?.dispatchEvent(new Event('ended'))
  }

  get openStreams() {
    return this.streams.filter(({ track }) => track.readyState === 'live').length
  }
}
