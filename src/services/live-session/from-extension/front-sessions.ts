import { EXTENSION_CALL_PHASE, pushInAppNotification } from '@/services/notifications'
import {
  CALL_CAPTURE_FAILURE,
  captureCallTabViaExtension,
  releasePendingCapture,
} from '@/services/patient-audio'
import { VISIT_TYPE, type VisitType } from '@/services/visits/records'
import { useStartUnlessSessionActive } from '../start/active-session'
import { useStartNow } from '../start/instant-session'
import { isSessionStartPending, withSessionStartPending } from '../start/session-start-pending'

type FrontStart = { visitType: VisitType; takesCallTab?: boolean }

/** Starts sessions with the clinician at this page, who can be asked. Draw the question that it returns. */
export function useFrontSessions() {
  const startNow = useStartNow()
  const startFromCallTab = useStartFromCallTab()
  const { startUnlessSessionIsActive, activeSessionConfirm } = useStartUnlessSessionActive(
    async ({ visitType, takesCallTab }: FrontStart) => {
      if (isSessionStartPending()) return
      await withSessionStartPending<unknown>(() =>
        takesCallTab ? startFromCallTab() : startNow({ visitType }),
      )
    },
  )
  return { startInFront: startUnlessSessionIsActive, activeSessionConfirm }
}

/** The call's tab can often be had without a question. */
function useStartFromCallTab() {
  const startNow = useStartNow()
  const visit = { visitType: VISIT_TYPE.Telehealth }
  return async () => {
    const capture = await captureCallTabViaExtension(null, 'fell_back_to_picker')
    if (capture.status === 'captured') {
      const started = await startNow(visit, { unattended: true }).finally(releasePendingCapture)
      if (!started) throw new Error('The call was over before its session began')
    } else if (capture.reason === CALL_CAPTURE_FAILURE.AUDIO_BLOCKED) {
      pushInAppNotification({
        kind: 'browser-extension-call',
        phase: EXTENSION_CALL_PHASE.NEEDS_CLICK,
        platform: null,
      })
    } else await startNow(visit)
  }
}
