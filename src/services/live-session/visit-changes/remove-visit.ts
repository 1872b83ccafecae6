import { differenceInSeconds } from 'date-fns'
import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { t } from '@/i18n'
import { useAnalyticsSource } from '@/services/analytics'
import { audioUploadQueue, cancelAudioFileUpload } from '@/services/audio-upload'
import { releasePatientCapture } from '@/services/patient-audio'
import {
  cancelVisitListQueries,
  refreshVisitLists,
  removeFromWeeks,
  useRestoreVisit,
  visitKeys,
  visitMutations,
  visitQueries,
} from '@/services/visits'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'

/** What this page still does for a visit ends with it. */
function forgetVisit(visitId: number) {
  releasePatientCapture(visitId)
  cancelAudioFileUpload(visitId)
  useWatchedVisitsStore.getState().forget(visitId)
}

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
        audioUploadQueue.discardRecording(visitId)
        forgetVisit(visitId)
        track(ANALYTICS_EVENT.SESSION_DELETED, {
          visit_id: visitId,
          had_recording: visit !== undefined && visit.duration > 0,
          time_since_creation_seconds: visit ? differenceInSeconds(Date.now(), visit.createdAt) : 0,
          source,
          reason,
        })
        removeFromWeeks(visitId)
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
        forgetVisit(visitId)
        track(ANALYTICS_EVENT.SESSION_TRASHED, { visit_id: visitId })
        await cancelVisitListQueries()
        removeFromWeeks(visitId)
        dropVisitDetail(visitId)
        toast.success(t('visits.actions.trashSuccess', { sessionTitle }), {
          action: { label: t('visits.actions.undo'), onClick: () => restore(visitId) },
        })
      },
      refresh: refreshVisitLists,
      onError: () => toast.error(t('visits.actions.trashError', { sessionTitle })),
    },
    extras,
  )
}
