import { transcriptionEngine } from '@/services/transcription'

declare global {
  var transcriptionEngine: typeof import('@/services/transcription').transcriptionEngine
}

globalThis.transcriptionEngine = transcriptionEngine
