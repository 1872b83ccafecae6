import { useLayoutEffect } from 'react'
import { useAnalyticsSource } from '@/services/analytics'
import {
  getLiveVisitState,
  isHeldForAnotherVisitNow,
  shouldRecoverAfterReload,
  trackRecordingInterrupted,
  useLiveVisitStore,
} from '@/services/live-session'
import { hasRecord, INTERRUPTION_REASON, type VisitDetail } from '@/services/visits/records'

/**
 * Makes the visit the one that the page records. Another visit that is still recorded or being saved comes first:
 * until it is closed, this one only waits.
 */
export function useOpenSession(visit: VisitDetail) {
  const source = useAnalyticsSource()
  const isOtherHeld = useLiveVisitStore(() => isHeldForAnotherVisitNow(visit.id))
  const isOpen = useLiveVisitStore((live) => live.visitId === visit.id)

  // Before the first paint, so that no other state of the session shows for a moment.
  useLayoutEffect(() => {
    if (isOtherHeld || hasRecord(visit)) return
    const isRecovered = shouldRecoverAfterReload(visit)
    getLiveVisitState().hydrateFromVisit(visit)
    if (isRecovered) trackRecordingInterrupted(INTERRUPTION_REASON.APP_RESTARTED_MID_VISIT, source)
  }, [isOtherHeld, visit, source])

  return { isOpen, isOtherHeld }
}
