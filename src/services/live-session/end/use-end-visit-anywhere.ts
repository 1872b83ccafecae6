import { saveAllTyped } from '@/services/autosave'
import {
  isVisitAlreadyCompletedError,
  useUpdateVisit,
  VISIT_STATUS,
  VISIT_STOP_REASON,
} from '@/services/visits'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { keepOwedAudioOfTabForLater } from '../saving/left-page/unsaved-recording'
import { askOthersForEnd } from '../saving/ask-others-to-save'
import { forgetActiveVisit } from '../visit-changes/completed-visit'
import { completeVisit, type VisitCompletion } from './complete-visit'

/**
 * Ends a visit with all that this page knows of it, also one that another window or an earlier run recorded. Gives whether
 * it was over before.
 */
export function useEndVisitAnywhere() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  return async (completion: Omit<VisitCompletion, 'updateVisit'>) => {
    const { visitId, stopReason = VISIT_STOP_REASON.User, analyticsSource } = completion
    if (hasLiveVisit(visitId)) return completeVisit({ ...completion, updateVisit })
    await askOthersForEnd(visitId, stopReason)
    await saveAllTyped()
    let wasOver = false
    try {
      await updateVisit({ id: visitId, status: VISIT_STATUS.Completed, stopReason, analyticsSource })
    } catch (error) {
      if (!isVisitAlreadyCompletedError(error)) throw error
      wasOver = true
      forgetActiveVisit(visitId)
    }
    void keepOwedAudioOfTabForLater(visitId)
    return wasOver
  }
}
