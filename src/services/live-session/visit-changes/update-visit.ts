import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { useAnalyticsSource } from '@/services/analytics'
import {
  rememberPriorVisitState,
  updateVisitRequest,
  type VisitDetail,
  type VisitUpdateRequest,
} from '@/services/visits'
import { useAutoEndVisit } from '../end/auto-end-visit'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitUpdated, visitUpdateFailed } from './after-visit-update'

type Extras = MutationExtras<VisitDetail, VisitUpdateRequest>

/** Every change of a visit that a screen makes. */
export function useUpdateVisit(extras: Extras = {}, request = updateVisitRequest) {
  const screenSource = useAnalyticsSource()
  const sourceOf = (update: VisitUpdateRequest) => update.analyticsSource ?? screenSource
  const autoEndVisit = useAutoEndVisit()
  return useDomainMutation(
    request,
    {
      hasOwnLimit: request !== updateVisitRequest,
      onSuccess: (visit, update) => visitUpdated(visit, update, sourceOf(update)),
      onError: (error, update) => visitUpdateFailed(error, update, sourceOf(update), autoEndVisit),
    },
    {
      ...extras,
      onMutate: (update, context) => {
        rememberPriorVisitState(update, getLiveVisitState())
        return extras.onMutate?.(update, context)
      },
    },
  )
}
