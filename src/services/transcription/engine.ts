import type { TranscriptionEngine } from './records'

// Interface first: the sessions around it are written at the same time. The engine itself follows.
export const transcriptionEngine: TranscriptionEngine = {
  start() {
    throw new Error('The transcription engine is not built yet')
  },
  stop: () => Promise.resolve(),
  pause() {},
  resume() {},
  on: () => () => {},
  getStatus: () => 'idle',
  isRecordingWithoutPreview: () => false,
  resumeAudio: () => Promise.resolve(false),
  getMicSource: () => 'none',
  getMicDeviceId: () => undefined,
  isMicUnavailable: () => false,
  dispose: () => Promise.resolve(),
}
