import { toast } from 'sonner'
import { isApiClientError } from '@/config/backend/api'
import { t } from '@/i18n'
import { audioUploadQueue } from '@/services/audio-upload'
import { getLiveVisitState, hasLiveVisit, useEndVisitAnywhere } from '@/services/live-session'
import { transcriptionEngine } from '@/services/transcription'
import { fetchVisit } from '@/services/visits'

const ENDING_TIME_MS = 10_000
const NOTICE_MS = 15_000

const isOutOfReach = (error: unknown) =>
  isApiClientError(error) && [403, 404].includes(error.response?.status ?? 0)

/** Whether the session's record is no longer open to whoever records it. */
export async function isSessionClosed() {
  const { visitId } = getLiveVisitState()
  if (visitId === null || !hasLiveVisit()) return false
  return fetchVisit(visitId).then(() => false, isOutOfReach)
}

/**
 * A session doesn't outlast its clinician's right to record it. It is ended and saved while that is still possible.
 * Whatever becomes of that, nobody is heard any more, and the clinician is told.
 */
export function useEndClosedSession() {
  const endVisit = useEndVisitAnywhere()
  return async () => {
    const { visitId, resetVisit } = getLiveVisitState()
    if (visitId === null || !hasLiveVisit()) return
    try {
      await Promise.race([endVisit({ visitId }), rejectLater()])
      toast.info(t('visits.closedSession.saved'), { duration: NOTICE_MS })
    } catch (error) {
      if (isOutOfReach(error)) {
        void transcriptionEngine.stop({ dropBacklog: true })
        audioUploadQueue.discardRecording(visitId)
        resetVisit()
        toast.warning(t('visits.closedSession.lost'), { duration: NOTICE_MS })
      } else toast.warning(t('visits.closedSession.unsaved'), { duration: NOTICE_MS })
    }
  }
}

const rejectLater = () =>
  new Promise<never>((_, reject) => {
    setTimeout(() => reject(new Error('The end of the session has not reached the backend')), ENDING_TIME_MS)
  })
