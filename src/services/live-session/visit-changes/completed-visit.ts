import { queryClient } from '@/config/queries/query-client'
import { VISIT_STATUS, visitQueries, type VisitDetail } from '@/services/visits'

/** A copy from before would open the session once more. */
export function showAsCompleted(visitId: number, known: Partial<VisitDetail> = {}) {
  queryClient.setQueryData(
    visitQueries.detail(visitId).queryKey,
    (visit) => visit && { ...visit, ...known, status: VISIT_STATUS.Completed },
  )
  forgetActiveVisit(visitId)
}

/** Screens must not offer to go back to a session that is over. */
export const forgetActiveVisit = (visitId: number) =>
  queryClient.setQueryData(visitQueries.active.queryKey, (active) => (active?.id === visitId ? null : active))
