import { useNavigate } from '@tanstack/react-router'
import { isAnswerLost } from '@/config/backend/failure-class'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { refresh } from '@/config/queries/query-client'
import { useAnalyticsSource } from '@/services/analytics'
import { findChangedVisit, updateVisitRequest } from '../api'
import { showInWeeks } from '../cached-weeks'
import { isVisitAlreadyCompletedError } from '../failures'
import { visitKeys } from '../queries'
import { invalidateVisitAfterChange, refreshVisitLists, storeVisit } from '../refresh'
import type { VisitUpdateRequest } from '../requests'
import type { VisitDetail } from '../visit-detail'
import { recordingEffects } from './recording-effects'

type Extras = MutationExtras<VisitDetail, VisitUpdateRequest>

/** Every change of a visit that a screen makes. */
export function useUpdateVisit(extras: Extras = {}, request = updateVisitRequest) {
  const screenSource = useAnalyticsSource()
  const navigate = useNavigate()
  const sourceOf = (update: VisitUpdateRequest) => update.analyticsSource ?? screenSource
  return useDomainMutation(
    request,
    {
      hasOwnLimit: request !== updateVisitRequest,
      find: request === updateVisitRequest ? findChangedVisit : undefined,
      onSuccess(visit, update) {
        recordingEffects()?.updated(visit, update, sourceOf(update))
        visitUpdated(visit, update)
      },
      onError(error, update) {
        recordingEffects()?.updateFailed(update)
        const isCompleted = isVisitAlreadyCompletedError(error)
        if (isCompleted || isAnswerLost(error)) invalidateVisitAfterChange(update.id)
        if (isCompleted) recordingEffects()?.completedElsewhere(update.id, sourceOf(update), navigate)
      },
    },
    {
      ...extras,
      onMutate: (update, context) => {
        recordingEffects()?.beforeUpdate(update)
        return extras.onMutate?.(update, context)
      },
    },
  )
}

/** Brings every copy of the visit in step. */
function visitUpdated(visit: VisitDetail, update: VisitUpdateRequest) {
  storeVisit(visit)
  showInWeeks(visit)
  refreshVisitLists()
  if (update.patientId !== undefined) refresh(visitKeys.patientSuggestion(visit.id))
  if (update.status) refresh(visitKeys.detail(visit.id))
}
