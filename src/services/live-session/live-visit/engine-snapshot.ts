import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'

export const isEngineActive = () => transcriptionEngine.getStatus() !== LIVE_TRANSCRIPTION_STATUS.IDLE

/** What the engine says of itself when a visit is opened. */
export const engineSnapshot = () => ({
  isActive: isEngineActive(),
  isRecordingWithoutPreview: transcriptionEngine.isRecordingWithoutPreview(),
})

export type EngineSnapshot = ReturnType<typeof engineSnapshot>
