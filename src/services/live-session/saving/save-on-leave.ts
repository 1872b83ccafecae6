import { isLiveVisitStatus, updateVisitOnLeave } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { lastUpdateOf } from './recording-update'

/** A reload or a closed tab would take along what was said and typed since the last save. */
export const saveOnLeave = (signal: AbortSignal) =>
  window.addEventListener(
    'pagehide',
    () => {
      const live = getLiveVisitState()
      if (live.visitId === null || live.completionInProgress || !isLiveVisitStatus(live.visitStatus)) return
      void updateVisitOnLeave(lastUpdateOf(live.visitId, live)).catch(() => {})
    },
    { signal },
  )
