import { pcmDurationMs, peakOfPcm16 } from '../audio/pcm'
import { QUIET_PEAK_THRESHOLD } from '../audio/silence-detectors'
import type { PcmChunk } from '../records'

export const MAX_BUFFERED_AUDIO_MS = 120_000
/** Silence that still tells two turns apart. */
export const MAX_REPLAY_SILENCE_MS = 600

interface Entry {
  data: PcmChunk
  durationMs: number
  /** The largest 16-bit sample. */
  peak: number
}

/**
 * Keeps audio while nobody listens, and replays it in order at the pace of the credit that it is given: the
 * speech service refuses audio that comes faster than it was spoken. What is left out is only the oldest audio
 * beyond the limit, and silence beyond what separates two turns.
 */
export function createReconnectBacklog(maxBufferedMs: number, maxSilenceRunMs: number) {
  let entries: Entry[] = []
  let totalMs = 0
  let creditMs = 0
  let replayedSilenceMs = 0

  function removeOldest() {
    totalMs -= entries.shift()?.durationMs ?? 0
  }

  return {
    push(data: PcmChunk, durationMs: number, peak: number) {
      entries.push({ data, durationMs, peak })
      totalMs += durationMs
      while (totalMs > maxBufferedMs && entries.length > 1) removeOldest()
    },

    /** Audio from before everything that waits already. */
    putFirst(chunks: PcmChunk[]) {
      const earlier = chunks.map((data) => ({
        data,
        durationMs: pcmDurationMs(data.byteLength / 2),
        peak: peakOfPcm16(data),
      }))
      entries = [...earlier, ...entries]
      totalMs = entries.reduce((sum, { durationMs }) => sum + durationMs, 0)
    },

    /** False when sending failed; what was not sent stays. */
    drain(addedCreditMs: number, send: (chunk: PcmChunk) => boolean) {
      creditMs += addedCreditMs
      for (let [entry] = entries; entry; [entry] = entries) {
        const { data, durationMs, peak } = entry
        const silenceMs = peak < QUIET_PEAK_THRESHOLD ? replayedSilenceMs + durationMs : 0
        if (silenceMs <= maxSilenceRunMs) {
          if (creditMs < durationMs) return true
          if (!send(data)) {
            creditMs = 0
            return false
          }
          replayedSilenceMs = silenceMs
          creditMs -= durationMs
        }
        removeOldest()
      }
      creditMs = 0
      return true
    },

    chunks: () => entries.map(({ data }) => data),
    isEmpty: () => entries.length === 0,
    bufferedMs: () => totalMs,
    clear() {
      entries = []
      totalMs = 0
      creditMs = 0
      replayedSilenceMs = 0
    },
  }
}

export type ReconnectBacklog = ReturnType<typeof createReconnectBacklog>
