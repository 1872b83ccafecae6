import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine, type StopOptions } from '@/services/transcription'
import { useTranscriptionStatus } from '../live-visit/live-visit-hooks'
import { resumeOrStartTranscription } from './resume-transcription'
import { startTranscription } from './start-transcription'

/** The controls of a session, and how its engine is doing. */
export function useLiveTranscription() {
  const status = useTranscriptionStatus()
  return {
    startTranscription,
    resumeOrStartTranscription,
    pauseTranscription: () => transcriptionEngine.pause(),
    stopTranscription: (options?: StopOptions) => transcriptionEngine.stop(options),
    status,
    isConnecting: status === LIVE_TRANSCRIPTION_STATUS.CONNECTING,
    isReconnecting: status === LIVE_TRANSCRIPTION_STATUS.RECONNECTING,
    isAutoReconnecting: status === LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING,
  }
}
