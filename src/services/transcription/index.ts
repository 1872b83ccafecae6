import { createTranscriptionEngine } from './engine'
import { browserPlatform } from './platform'

export * from './records'
export { isMicError, isMicPermissionDenied, providerError, type EngineFailure } from './failures'
export { TARGET_SAMPLE_RATE } from './audio/pcm'
export { pickLockedLanguage } from './speech/language-lock'

/** The one engine of all screens. */
export const transcriptionEngine = createTranscriptionEngine(browserPlatform)
