import type { SessionState } from '@/services/browser-extension'
import { transcriptionEngine } from '@/services/transcription'
import { interruptionCategory, isLiveVisitStatus, isPausedVisitStatus } from '@/services/visits/records'
import { isSessionWaiting } from '../calls/after-call'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import type { LiveVisit } from '../live-visit/records'

/** The visit as the extension shows it beside a call. One whose saves fail is in trouble, not over. */
export function toExtensionSession(live: LiveVisit, isMicrophoneUnavailable: boolean): SessionState {
  const { visitId, visitStatus, duration, recordingStartedAt, sessionInterrupted, saveFailureLocked } = live
  const interruption = live.recordingInterruptions.at(-1)
  return {
    live: visitId !== null && isLiveVisitStatus(visitStatus) && !live.completionInProgress,
    recordingStartedAt: recordingStartedAt === null ? null : recordingStartedAt - duration * 1_000,
    recordedSeconds: duration,
    paused: saveFailureLocked || (isPausedVisitStatus(visitStatus) && !sessionInterrupted),
    interrupted: sessionInterrupted,
    interruptedByMicrophone: isMicrophoneUnavailable,
    interruptionCause:
      sessionInterrupted && interruption?.resumedAt === null
        ? interruptionCategory(interruption.reason)
        : null,
  }
}

export const readExtensionSession = (): SessionState => ({
  ...toExtensionSession(getLiveVisitState(), transcriptionEngine.isMicUnavailable()),
  ...(isSessionWaiting() && { live: false, waitsForClinician: true }),
})
