import { TARGET_SAMPLE_RATE, type PcmChunk } from '@/services/transcription'

/** Each sample has two. */
export const BYTES_A_SECOND = TARGET_SAMPLE_RATE * 2

/** Samples that last as long as the audio did; a chunk that is right to one sample stays as it is. */
export function resampleTo16k(chunk: PcmChunk, durationMs: number): PcmChunk {
  const samples = new Int16Array(chunk)
  const expected = Math.round((durationMs / 1_000) * TARGET_SAMPLE_RATE)
  if (samples.length === 0 || Math.abs(samples.length - expected) <= 1) return chunk
  const last = samples.length - 1
  return Int16Array.from(
    { length: expected },
    (_, index) => samples[Math.min(last, Math.floor((index * samples.length) / expected))] ?? 0,
  ).buffer
}
