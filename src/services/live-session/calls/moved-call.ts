import {
  captureCallTabViaExtension,
  getPatientCapture,
  hadPatientCapture,
  PATIENT_CAPTURE_KIND,
  releasePatientCapture,
  useRequestStore,
  wasSharedViaPicker,
} from '@/services/patient-audio'
import { transcriptionEngine } from '@/services/transcription'
import { isRunningVisitStatus } from '@/services/visits/records'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { usePauseAndResume } from '../start/pause-and-resume'
import { hearOfCall, isSessionWaiting } from './after-call'

/** Whether the visit's patient was heard from the tab that the call has left. */
function hasLostCallTab(visitId: number) {
  const capture = getPatientCapture(visitId)
  // Only the clinician knows which tab they chose in the browser's picker: while it is open, it counts.
  if (capture) return capture.kind === PATIENT_CAPTURE_KIND.MEETING_TAB && !wasSharedViaPicker(visitId)
  return hadPatientCapture(visitId)
}

/**
 * The call that this page records broke off and goes on in another tab, or the clinician is back from another call: the
 * patient is heard from there. Where the browser wants a click in the call first, the session waits for it, as each
 * resume does.
 */
export function useMovedCall() {
  const { pause, resume } = usePauseAndResume()
  const goOn = (visitId: number) => {
    const { visitConfig, patientName } = getLiveVisitState()
    return resume({ id: visitId, ...visitConfig }, { patientName })
  }
  return async () => {
    const { visitId } = getLiveVisitState()
    const hasWaited = isSessionWaiting()
    hearOfCall('call goes on')
    if (visitId === null || !hasLiveVisit() || !(hasWaited || hasLostCallTab(visitId))) return
    // It asks already, for a call that the clinician has only looked at.
    if (useRequestStore.getState().request?.isCapturing === false) return goOn(visitId)
    const { status } = await captureCallTabViaExtension(visitId)
    // Meanwhile the clinician may have ended the session, paused it, or left the call again.
    const isOver = hasWaited ? !hasLiveVisit(visitId) || isSessionWaiting() : transcriptionEngine.canStart()
    const isHeard = status === 'captured' && !isOver
    if (isHeard) transcriptionEngine.patientAudioMoved()
    else releasePatientCapture(visitId)
    if (!hasWaited) {
      const { visitStatus, visitConfig } = getLiveVisitState()
      // A paused session asks when it goes on.
      if (isHeard || isOver || !isRunningVisitStatus(visitStatus)) return
      pause({ id: visitId, ...visitConfig })
    }
    if (!isOver) await goOn(visitId)
  }
}
