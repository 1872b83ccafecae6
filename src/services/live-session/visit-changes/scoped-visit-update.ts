import type { MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient, refresh } from '@/config/queries/query-client'
import { audioUploadQueue } from '@/services/audio-upload'
import {
  isOverVisitStatus,
  isPrerecordedVisit,
  isVisitAlreadyCompletedError,
  useUpdateVisit,
  VISIT_STATUS,
  visitKeys,
  visitQueries,
  type VisitDetail,
  type VisitUpdateRequest,
} from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { showAsCompleted } from './completed-visit'

/**
 * Updates of one visit that reach the backend in their order and over any connection, while the screens go on. The end
 * of a visit shows at once; when it is refused for good, the screens go back to what the backend holds.
 */
export function useScopedVisitUpdate(
  visitId: number | null,
  extras: MutationExtras<VisitDetail, VisitUpdateRequest> = {},
) {
  return useUpdateVisit(
    {
      ...extras,
      onMutate: (update, context) => {
        if (isOverVisitStatus(update.status)) optimisticCompleteVisit(update)
        return extras.onMutate?.(update, context)
      },
      onError: (error, update, ...rest) => {
        if (isOverVisitStatus(update.status)) takeCompletionBack(error, update.id)
        return extras.onError?.(error, update, ...rest)
      },
    },
    { inOrderOf: visitId },
  )
}

function optimisticCompleteVisit({ id, duration }: VisitUpdateRequest) {
  const live = getLiveVisitState()
  const isRecordedHere = live.visitId === id
  const recordedHere = isRecordedHere ? live.duration : 0
  const visit = queryClient.getQueryData(visitQueries.detail(id).queryKey)
  if (visit && isPrerecordedVisit(visit)) useWatchedVisitsStore.getState().watch(id)
  showAsCompleted(id, {
    duration: duration ?? Math.max(visit?.duration ?? 0, recordedHere),
    personalNotes: isRecordedHere ? live.personalNotes : visit?.personalNotes,
  })
  audioUploadQueue.awaitEnd(id)
}

function takeCompletionBack(error: Error, visitId: number) {
  audioUploadQueue.cancelAwaitedEnd(visitId)
  if (!isVisitAlreadyCompletedError(error)) showAsOpen(visitId)
  refresh(visitKeys.detail(visitId), visitKeys.active)
}

/** What the refused end carried is still in the live visit, and the next end brings it again. */
function showAsOpen(visitId: number) {
  useWatchedVisitsStore.getState().forget(visitId)
  queryClient.setQueryData(
    visitQueries.detail(visitId).queryKey,
    (visit) => visit && { ...visit, status: VISIT_STATUS.Paused },
  )
  const live = getLiveVisitState()
  if (live.visitId === visitId && isOverVisitStatus(live.visitStatus)) live.reopenVisit()
}
