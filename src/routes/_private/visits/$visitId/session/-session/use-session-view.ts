import { useShallow } from 'zustand/react/shallow'
import { useIsOnline } from '@/hooks/use-is-online'
import { useInterruptionCategory, useLiveVisitStore, useRecordedElsewhere } from '@/services/live-session'
import { isPrerecordedVisit, type VisitDetail } from '@/services/visits/records'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { sessionStatusText, viewSession } from './session-view'

export function useSessionView(visit: VisitDetail) {
  const elsewhere = useRecordedElsewhere()
  const live = useLiveVisitStore(
    useShallow((state) => ({
      visitStatus: state.visitStatus,
      transcriptionStatus: state.transcriptionStatus,
      sessionInterrupted: state.sessionInterrupted,
      saveFailureLocked: state.saveFailureLocked,
      transcriptionUnavailable: state.transcriptionUnavailable,
      completionInProgress: state.completionInProgress,
    })),
  )
  const view = viewSession({
    ...live,
    interruptionCategory: useInterruptionCategory(),
    recordedBy: elsewhere?.visitId === visit.id ? elsewhere.by : null,
    recordsAudio: isPrerecordedVisit(visit),
    isOnline: useIsOnline(),
    isDesktopApp: IS_DESKTOP_APP,
  })
  return {
    ...view,
    /** Paused because something outside the session failed. */
    isLocked: live.saveFailureLocked || live.transcriptionUnavailable,
    statusText: sessionStatusText(live, view),
  }
}
