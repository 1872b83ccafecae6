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

/** What is returned calls the end off. */
export function endSoonAfterCall(endVisit: () => Promise<boolean>): () => void {
  const end = async () => {
    if (isQuestionOpen() && (await endVisit())) dismissInAppNotification(ENDED_CARD)
  }
  const timer = setTimeout(() => void end(), EXTENSION_CALL_AUTO_END_MS)
  return () => clearTimeout(timer)
}

/** Ends a session that records a call's tab a while after the call, unless it is joined again. */
export function useExtensionCallEndedTimer() {
  const autoEndLiveVisit = useAutoEndLiveVisit()
  const callOff = useRef(() => {})
  useEffect(() => () => callOff.current(), [])

  function scheduleAutoEnd() {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !hasCallTabCapture(visitId)) return
    callOff.current()
    callOff.current = endSoonAfterCall(() => autoEndLiveVisit({ expectedVisitId: visitId }))
  }

  return { scheduleAutoEnd, cancelAutoEnd: () => callOff.current() }
}
