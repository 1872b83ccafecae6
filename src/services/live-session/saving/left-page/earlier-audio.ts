import { transcriptionEngine, type PcmChunk, type TranscriptionEngine } from '@/services/transcription'
import { keepInTab, takeFromTab } from '@/utils/tab-memory'

/**
 * What was said before a reload and has no words yet: after an outage up to two minutes. It is transcribed as soon as
 * the session goes on or ends.
 */
const MEMORY_KEY = 'halvend:audio-to-transcribe'

export function keepEarlierAudio(
  visitId: number,
  engine: Pick<TranscriptionEngine, 'untranscribedAudio'> = transcriptionEngine,
) {
  const chunks = engine.untranscribedAudio().map((chunk) => new Uint8Array(chunk))
  if (chunks.length > 0) keepInTab(MEMORY_KEY, visitId, chunks)
}

/** None when it belongs to another visit: that one was ended elsewhere. */
export function takeEarlierAudio(visitId: number): PcmChunk[] {
  const memory = takeFromTab(MEMORY_KEY)
  return memory?.about === visitId ? memory.parts.map(({ buffer }) => buffer) : []
}

export const forgetEarlierAudio = () => void takeFromTab(MEMORY_KEY)
