import { useAnalyticsSource } from '@/services/analytics'
import { trackSessionPaused, trackSessionResumed, useLiveTranscription } from '@/services/live-session'
import { getPatientCapture, useRequestPatientAudio } from '@/services/patient-audio'
import { formatPatientName } from '@/services/patients/records'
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
  }
  return { pause, resume }
}
