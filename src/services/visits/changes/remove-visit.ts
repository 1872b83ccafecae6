import { differenceInSeconds } from 'date-fns'
import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { useAnalyticsSource } from '@/services/analytics'
import { undoable } from '@/utils/undoable'
import { visitMutations } from '../api'
import { removeFromLists } from '../cached-lists'
import { isVisitScheduleConflictError } from '../failures'
import { visitKeys, visitQueries } from '../queries'
import { cancelVisitListQueries, invalidateVisitAfterChange, refreshVisitLists } from '../refresh'
import { recordingEffects } from './recording-effects'

const dropVisitDetail = (visitId: number) =>
  queryClient.removeQueries({ queryKey: visitKeys.detail(visitId) })

/** A visit can also go because the upload of its recording failed. */
type DeleteReason = 'user' | 'upload_rollback'

interface DeleteExtras extends MutationExtras<void, number> {
  reason?: DeleteReason
}

export function useDeleteVisit({ reason = 'user', ...extras }: DeleteExtras = {}) {
  const source = useAnalyticsSource()
  return useDomainMutation(
    visitMutations.delete,
    {
      onSuccess: (_, visitId) => {
        const visit = queryClient.getQueryData(visitQueries.detail(visitId).queryKey)
        recordingEffects()?.deleted(visitId)
        track(ANALYTICS_EVENT.SESSION_DELETED, {
          visit_id: visitId,
          had_recording: visit !== undefined && visit.duration > 0,
          time_since_creation_seconds: visit ? differenceInSeconds(Date.now(), visit.createdAt) : 0,
          source,
          reason,
        })
        removeFromLists(visitId)
        dropVisitDetail(visitId)
      },
      refresh: refreshVisitLists,
    },
    extras,
  )
}

/** The notice after it offers the way back. */
export function useTrashVisit(sessionTitle: string, extras?: MutationExtras<void, number>) {
  const { mutate: restore } = useRestoreVisit()
  return useDomainMutation(
    visitMutations.trash,
    {
      onSuccess: async (_, visitId) => {
        recordingEffects()?.trashed(visitId)
        track(ANALYTICS_EVENT.SESSION_TRASHED, { visit_id: visitId })
        await cancelVisitListQueries()
        removeFromLists(visitId)
        dropVisitDetail(visitId)
        toast.success(
          t('visits.actions.trashSuccess', { sessionTitle }),
          undoable(t('visits.actions.undo'), () => restore(visitId)),
        )
      },
      refresh: refreshVisitLists,
      onError: () => toast.error(t('visits.actions.trashError', { sessionTitle })),
    },
    extras,
  )
}

export const useRestoreVisit = () =>
  useDomainMutation(visitMutations.restore, {
    onSuccess: async (_, id) => {
      track(ANALYTICS_EVENT.SESSION_RESTORED, { visit_id: id })
      await cancelVisitListQueries()
      toast.success(t('trash.restoreSuccess'))
    },
    refresh: invalidateVisitAfterChange,
    onError: (error) =>
      toast.error(t(isVisitScheduleConflictError(error) ? 'trash.restoreConflict' : 'trash.restoreError')),
  })
