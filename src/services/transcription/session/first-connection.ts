import { classifyStartError, describeFailure } from '../failures'
import type { Core } from './core'
import type { SessionEvent } from './session-state'
import type { SpeechLine } from './speech-line'

/** Connects a session that hears already. One that records its audio goes on without a live transcript. */
export function createFirstConnection(core: Core, line: SpeechLine) {
  return async (limitMs: number, signal: AbortSignal): Promise<SessionEvent> => {
    const { recordAudio, isLivePreviewOver } = core.options
    if (recordAudio && isLivePreviewOver?.()) return { type: 'PREVIEW_ENDED' }
    try {
      return { type: 'CONNECTED', transcriber: await line.connect(limitMs, signal) }
    } catch (failure) {
      if (!recordAudio) {
        const reached = { online: core.platform.isOnline(), socketReached: line.isServiceReached() }
        const error = classifyStartError(failure, reached)
        return { type: 'CONNECT_FAILED', error }
      }
      console.warn('[tx] live preview could not connect, recording without it:', describeFailure(failure))
      return { type: 'PREVIEW_ENDED' }
    }
  }
}
