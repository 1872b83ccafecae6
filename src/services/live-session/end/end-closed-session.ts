import { toast } from 'sonner'
import { isRefusal } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { audioUploadQueue } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { fetchVisit, refreshVisitLists, VISIT_STATUS, visitKeys } from '@/services/visits'
import { withTimeLimit } from '@/utils/waiting'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { useEndVisitAnywhere } from './use-end-visit-anywhere'

const ENDING_TIME_MS = 10_000
const NOTICE_MS = 15_000

/** Whether the session's record was deleted, or is no longer open to whoever records it. */
async function isSessionClosed() {
  const { visitId } = getLiveVisitState()
  if (visitId === null || !hasLiveVisit()) return false
  return fetchVisit(visitId).then(() => false, isRefusal)
}

/**
 * A session doesn't outlast its clinician's right to record it. It is ended and saved while that is still possible.
 * Whatever becomes of that, nobody is heard any more, and the clinician is told.
 */
export function useEndClosedSession() {
  const endVisit = useEndVisitAnywhere()
  return () => (ending ??= end(endVisit).finally(() => (ending = null)))
}

/** Gives whether it was closed. */
export function useEndSessionIfClosed() {
  const endClosedSession = useEndClosedSession()
  return async () => {
    const isClosed = await isSessionClosed()
    if (isClosed) void endClosedSession()
    return isClosed
  }
}

/** Several may notice that the session is closed. */
let ending: Promise<void> | null = null

async function end(endVisit: ReturnType<typeof useEndVisitAnywhere>) {
  const { visitId, visitStatus, resetVisit } = getLiveVisitState()
  if (visitId === null || !hasLiveVisit()) return
  const tell = (outcome: 'saved' | 'lost' | 'unsaved') =>
    toast[outcome === 'saved' ? 'info' : 'warning'](t(`visits.closedSession.${outcome}`), {
      duration: NOTICE_MS,
    })
  try {
    await withTimeLimit(
      endVisit({ visitId }),
      ENDING_TIME_MS,
      'The end of the session has not reached the backend',
    )
    tell('saved')
  } catch (error) {
    const isLost = isRefusal(error)
    void transcriptionEngine.stop({ dropBacklog: isLost })
    if (!isLost) return void tell('unsaved')
    audioUploadQueue.discardRecording(visitId)
    resetVisit()
    void queryClient.resetQueries({ queryKey: visitKeys.detail(visitId) })
    refreshVisitLists()
    // A session that was only open here may have ended well in another window.
    if (visitStatus === VISIT_STATUS.InProgress) tell('lost')
  }
}
