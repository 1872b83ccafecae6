import { z } from 'zod'
import {
  transcriptionEngine,
  type KnownVoice,
  type PcmChunk,
  type TranscriptionEngine,
} from '@/services/transcription'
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

/** By the voice of one speaker the next page knows all of them. */
const VOICE_KEY = 'halvend:known-voice'

export function keepKnownVoice(visitId: number) {
  const voice = transcriptionEngine.knownVoice(visitId)
  if (!voice) return
  const { audio, ...about } = voice
  const parts = audio.map((chunk) => new Uint8Array(chunk))
  keepInTab(VOICE_KEY, { visitId, ...about }, parts)
}

const voiceOfSchema = z.object({
  visitId: z.number(),
  speaker: z.enum(['speaker-1', 'speaker-2']),
  text: z.string(),
})

export function takeKnownVoice(visitId: number): KnownVoice | null {
  const memory = takeFromTab(VOICE_KEY)
  const { data } = voiceOfSchema.safeParse(memory?.about)
  if (!memory || data?.visitId !== visitId) return null
  return { speaker: data.speaker, text: data.text, audio: memory.parts.map(({ buffer }) => buffer) }
}

export function forgetEarlierAudio() {
  takeFromTab(MEMORY_KEY)
  takeFromTab(VOICE_KEY)
}
