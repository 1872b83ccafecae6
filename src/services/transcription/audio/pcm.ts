/** Samples a second of everything that is sent and recorded. */
export const TARGET_SAMPLE_RATE = 16_000

/** 50 ms. The speech service ends a connection that sends shorter chunks. */
export const LEAST_CHUNK_SAMPLES = 800

/** Turns 16-bit levels into levels from 0 to 1. */
export const INT16_FULL_SCALE = 32_768

const PCM16_MIN = 0x8000
const PCM16_MAX = 0x7fff

export const pcmDurationMs = (samples: number) => (samples / TARGET_SAMPLE_RATE) * 1_000

/** How many samples `writePcm16` makes of a block. */
export const resampledLength = (length: number, sampleRate: number) =>
  Math.round((length * TARGET_SAMPLE_RATE) / sampleRate)

/**
 * Resamples a block to 16 kHz and writes it as 16-bit samples, from `offset` on. Each block stands for itself:
 * where the next sample would lie beyond it, its last one is taken alone. Gives the offset behind the block.
 */
export function writePcm16(block: Float32Array, sampleRate: number, target: Int16Array, offset: number) {
  const ratio = sampleRate / TARGET_SAMPLE_RATE
  const end = offset + resampledLength(block.length, sampleRate)
  for (let index = offset; index < end; index += 1) {
    const position = (index - offset) * ratio
    const before = Math.floor(position)
    const sample = block[before] ?? 0
    const next = block[before + 1] ?? sample
    target[index] = toPcm16(sample + (next - sample) * (position - before))
  }
  return end
}

function toPcm16(sample: number) {
  const clamped = Math.max(-1, Math.min(1, sample))
  return clamped < 0 ? clamped * PCM16_MIN : clamped * PCM16_MAX
}

/** The largest sample, 0 to 1. */
export function peakLevel(samples: Float32Array) {
  let peak = 0
  for (const sample of samples) peak = Math.max(peak, Math.abs(sample))
  return Math.min(peak, 1)
}

export function rmsLevel(samples: Float32Array) {
  let sum = 0
  for (const sample of samples) sum += sample * sample
  return samples.length === 0 ? 0 : Math.sqrt(sum / samples.length)
}

/** The largest sample of a chunk, 0 to 32,768. */
export function peakOfPcm16(chunk: ArrayBuffer) {
  let peak = 0
  for (const sample of new Int16Array(chunk)) peak = Math.max(peak, Math.abs(sample))
  return peak
}
