import { useAnalyticsSource } from '@/services/analytics'
import { getPatientCapture, releasePatientCapture, useRequestPatientAudio } from '@/services/patient-audio'
import { transcriptionEngine } from '@/services/transcription'
import type { Visit } from '@/services/visits/records'
import { trackSessionPaused, trackSessionResumed } from '../visit-changes/recording-reports'
import { resumeOrStartTranscription } from './resume-transcription'

type PausedVisit = Pick<Visit, 'id' | 'visitType' | 'participantMode'>

/** For a session of this page, with the clinician's answer to where the patient is heard. */
export function usePauseAndResume() {
  const source = useAnalyticsSource()
  const requestPatientAudio = useRequestPatientAudio()

  function pause(visit: PausedVisit) {
    transcriptionEngine.pause()
    trackSessionPaused(source, visit)
  }

  /** Also the way back from every interruption. */
  async function resume(visit: PausedVisit, options: Parameters<typeof resumeOrStartTranscription>[2]) {
    if (!getPatientCapture(visit.id) && !(await requestPatientAudio(visit))) return
    const hasResumed = await resumeOrStartTranscription(visit.id, visit.visitType, options)
    if (hasResumed) trackSessionResumed(source, visit)
    // Nothing records: the call's tab must not stay shared for it.
    else if (transcriptionEngine.canStart()) releasePatientCapture(visit.id)
  }
  return { pause, resume }
}
