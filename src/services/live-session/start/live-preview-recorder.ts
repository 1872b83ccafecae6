import type { PcmChunk } from '@/services/transcription'
import { isLivePreviewDurationOver } from '@/services/visits/records'

type Record = (chunk: PcmChunk, durationMs: number) => void

/** Hands recorded audio on and knows when the visit has had its share of live transcript. */
export function createLivePreviewRecorder(record: Record, recordedSeconds: number) {
  let recordedMs = recordedSeconds * 1_000
  return {
    recordAudio: (chunk: PcmChunk, durationMs: number) => {
      recordedMs += durationMs
      record(chunk, durationMs)
    },
    isLivePreviewOver: () => isLivePreviewDurationOver(recordedMs / 1_000),
  }
}
