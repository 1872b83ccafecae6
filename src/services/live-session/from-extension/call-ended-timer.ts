import { useEffect, useRef } from 'react'
import {
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  notificationKey,
  useInAppNotificationStore,
} from '@/services/notifications'
import { hasCallTabCapture } from '@/services/patient-audio'
import { useAutoEndLiveVisit } from '../end/end-live-visit'
import { getLiveVisitState } from '../live-visit/live-visit-store'

const EXTENSION_CALL_AUTO_END_MS = 30_000

const ENDED_CARD = extensionCallNotificationKey(EXTENSION_CALL_PHASE.ENDED)

/** Whoever closes the card with the question chooses to keep recording. */
const isQuestionOpen = () =>
  useInAppNotificationStore.getState().notifications.some((card) => notificationKey(card) === ENDED_CARD)

/** Ends a session that records a call's tab a while after the call, unless it is joined again. */
export function useExtensionCallEndedTimer() {
  const autoEndLiveVisit = useAutoEndLiveVisit()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const cancelAutoEnd = () => clearTimeout(timer.current)
  useEffect(() => () => clearTimeout(timer.current), [])

  function scheduleAutoEnd() {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !hasCallTabCapture(visitId)) return
    cancelAutoEnd()
    timer.current = setTimeout(() => void endAfterCall(visitId), EXTENSION_CALL_AUTO_END_MS)
  }

  async function endAfterCall(expectedVisitId: number) {
    if (!isQuestionOpen()) return
    if (await autoEndLiveVisit({ expectedVisitId })) dismissInAppNotification(ENDED_CARD)
  }

  return { scheduleAutoEnd, cancelAutoEnd }
}
