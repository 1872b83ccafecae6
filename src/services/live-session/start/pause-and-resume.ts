import { useAnalyticsSource } from '@/services/analytics'
import {
  cancelOpenRequest,
  getPatientCapture,
  releasePatientCapture,
  useRequestPatientAudio,
} from '@/services/patient-audio'
import { transcriptionEngine } from '@/services/transcription'
import type { Visit } from '@/services/visits/records'
import type { Source } from '@desktop/analytics-source'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { trackSessionPaused, trackSessionResumed } from '../visit-changes/recording-reports'
import { resumeOrStartTranscription } from './resume-transcription'

type PausedVisit = Pick<Visit, 'id' | 'visitType' | 'participantMode'>

/** Also while its microphone only waits for a connection. */
export function pauseSession(visit: PausedVisit, source: Source) {
  transcriptionEngine.pause()
  getLiveVisitState().markPausedOnPurpose()
  trackSessionPaused(source, visit)
}

/** For a session of this page, with the clinician's answer to where the patient is heard. */
export function usePauseAndResume() {
  const source = useAnalyticsSource()
  const requestPatientAudio = useRequestPatientAudio()

  /** The session may end while the question is open: then nobody must answer it any more. */
  async function askForPatient(visit: PausedVisit) {
    const unsubscribe = useLiveVisitStore.subscribe(() => {
      if (!hasLiveVisit(visit.id)) cancelOpenRequest()
    })
    return requestPatientAudio(visit).finally(unsubscribe)
  }

  /** Ends a pause, and every interruption. */
  async function resume(visit: PausedVisit, options: Parameters<typeof resumeOrStartTranscription>[2]) {
    if (!getPatientCapture(visit.id) && !(await askForPatient(visit))) return
    const hasResumed = await resumeOrStartTranscription(visit.id, visit.visitType, options)
    if (hasResumed) trackSessionResumed(source, visit)
    // Nothing records: the call's tab must not stay shared for it.
    else if (transcriptionEngine.canStart()) releasePatientCapture(visit.id)
  }
  return { pause: (visit: PausedVisit) => pauseSession(visit, source), resume }
}
