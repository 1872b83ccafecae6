import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'
import type { EngineSnapshot } from './events'

export const isEngineActive = () => transcriptionEngine.getStatus() !== LIVE_TRANSCRIPTION_STATUS.IDLE

export const engineSnapshot = (): EngineSnapshot => ({
  isActive: isEngineActive(),
  isRecordingWithoutPreview: transcriptionEngine.isRecordingWithoutPreview(),
})
