import { queryClient } from '@/config/query-client'
import { visitQueries, type VisitDetail } from '@/services/visits'

export const cachedVisit = (visitId: number): VisitDetail | undefined =>
  queryClient.getQueryData(visitQueries.detail(visitId).queryKey)

/** The visit as the backend has it now; the known copy when it cannot be read. */
export async function rereadVisit(visitId: number): Promise<VisitDetail | undefined> {
  const { queryKey } = visitQueries.detail(visitId)
  await queryClient.invalidateQueries({ queryKey, refetchType: 'all' })
  return cachedVisit(visitId)
}
