import type { createSystemAudioCapture } from '../system-audio/system-audio'
import type { RequestHandlers } from './handlers'

export type SystemAudio = ReturnType<typeof createSystemAudioCapture>

/** Only the page that asked hears the sound. */
export const systemAudioRequests = ({ startSystemAudioCapture, stopSystemAudioCapture }: SystemAudio) =>
  ({
    'system-audio:start': startSystemAudioCapture,
    'system-audio:stop': () => stopSystemAudioCapture(),
  }) satisfies Partial<RequestHandlers>
