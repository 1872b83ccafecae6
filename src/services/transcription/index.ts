import { createTranscriptionEngine } from './engine'
import { browserPlatform } from './platform'

export * from './records'
export { isMicError, isMicPermissionDenied, providerError, type EngineFailure } from './failures'
export { createDictateCaptureSession, type DictateCaptureSession } from './dictation/dictate-capture'
export type { DictateSetup } from './dictation/dictate-stream-settings'
export { TARGET_SAMPLE_RATE } from './audio/pcm'
export { pickLockedLanguage } from './speech/language-lock'

/** The one engine of all screens. */
export const transcriptionEngine = createTranscriptionEngine(browserPlatform)
