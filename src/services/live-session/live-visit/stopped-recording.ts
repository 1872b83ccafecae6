import { LIVE_TRANSCRIPTION_STATUS, type TranscriptionEngine } from '@/services/transcription'
import { VISIT_STATUS } from '@/services/visits'
import { getLiveVisitState } from './live-visit-store'

/**
 * Nothing may be called "recording" once the engine has stopped, for instance when the session could not be ended
 * or discarded after all. As a paused visit it can be resumed.
 */
export function pauseStoppedRecording(engine: Pick<TranscriptionEngine, 'getStatus'>) {
  const { visitStatus, completionInProgress, pauseVisit } = getLiveVisitState()
  const hasStopped = engine.getStatus() === LIVE_TRANSCRIPTION_STATUS.IDLE
  if (hasStopped && !completionInProgress && visitStatus === VISIT_STATUS.InProgress) pauseVisit()
}
