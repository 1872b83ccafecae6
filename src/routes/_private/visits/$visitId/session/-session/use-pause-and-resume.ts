import { useAnalyticsSource } from '@/services/analytics'
import { trackSessionPaused, trackSessionResumed, useLiveTranscription } from '@/services/live-session'
import { getPatientCapture, releasePatientCapture, useRequestPatientAudio } from '@/services/patient-audio'
import { formatPatientName } from '@/services/patients/records'
import { transcriptionEngine } from '@/services/transcription'
import type { VisitDetail } from '@/services/visits'

export function usePauseAndResume(visit: VisitDetail) {
  const source = useAnalyticsSource()
  const requestPatientAudio = useRequestPatientAudio()
  const { pauseTranscription, resumeOrStartTranscription } = useLiveTranscription()

  function pause() {
    pauseTranscription()
    trackSessionPaused(source, visit)
  }

  /** Also the way back from every interruption. */
  async function resume() {
    if (!getPatientCapture(visit.id) && !(await requestPatientAudio(visit))) return
    const hasResumed = await resumeOrStartTranscription(visit.id, visit.visitType, {
      patientName: formatPatientName(visit.patient),
      transcriptionPipeline: visit.transcriptionPipeline,
    })
    if (hasResumed) trackSessionResumed(source, visit)
    // Nothing records: the call's tab must not stay shared for it.
    else if (transcriptionEngine.canStart()) releasePatientCapture(visit.id)
  }
  return { pause, resume }
}
