import {
  captureCallTabViaExtension,
  getPatientCapture,
  hadPatientCapture,
  PATIENT_CAPTURE_KIND,
  releasePatientCapture,
  wasSharedViaPicker,
} from '@/services/patient-audio'
import { transcriptionEngine } from '@/services/transcription'
import { isRunningVisitStatus } from '@/services/visits/records'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { usePauseAndResume } from '../start/pause-and-resume'

/** Whether the visit's patient was heard from the tab that the call has left. */
function hasLostCallTab(visitId: number) {
  const capture = getPatientCapture(visitId)
  // Only the clinician knows which tab they chose in the browser's picker: while it is open, it counts.
  if (capture) return capture.kind === PATIENT_CAPTURE_KIND.MEETING_TAB && !wasSharedViaPicker(visitId)
  return hadPatientCapture(visitId)
}

/**
 * The call that this page records broke off and goes on in another tab: the patient is heard from there. Where the
 * browser wants a click in the call first, the session waits for it, as each resume does.
 */
export function useMovedCall() {
  const { pause, resume } = usePauseAndResume()
  return async () => {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !hasLiveVisit() || !hasLostCallTab(visitId)) return
    const { status } = await captureCallTabViaExtension(visitId)
    // Meanwhile the clinician may have ended the session, or paused it.
    const isOver = transcriptionEngine.canStart()
    if (status === 'captured' && !isOver) {
      transcriptionEngine.patientAudioMoved()
      return
    }
    releasePatientCapture(visitId)
    const { visitStatus, visitConfig, patientName } = getLiveVisitState()
    // A paused session asks when it goes on.
    if (isOver || !isRunningVisitStatus(visitStatus)) return
    const visit = { id: visitId, ...visitConfig }
    pause(visit)
    await resume(visit, { patientName })
  }
}
