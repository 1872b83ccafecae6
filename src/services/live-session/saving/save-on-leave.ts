import { isLiveVisitStatus, updateVisitOnLeave } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { keepEarlierAudio } from './earlier-audio'
import { lastUpdateOf } from './recording-update'

/**
 * A reload or a closed tab would take along what was said and typed since the last save, also while the session is
 * being ended.
 */
export const saveOnLeave = (signal: AbortSignal) =>
  window.addEventListener(
    'pagehide',
    () => {
      const live = getLiveVisitState()
      if (live.visitId === null || !isLiveVisitStatus(live.visitStatus)) return
      keepEarlierAudio(live.visitId)
      void updateVisitOnLeave(lastUpdateOf(live.visitId, live)).catch(() => {})
    },
    { signal },
  )
