import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { visitQueries, type VisitDetail } from '@/services/visits'

export const cachedVisit = (visitId: number): VisitDetail | undefined =>
  queryClient.getQueryData(visitQueries.detail(visitId).queryKey)

/** The visit as the backend has it now; the known copy when it cannot be read. */
export async function rereadVisit(visitId: number): Promise<VisitDetail | undefined> {
  const query = visitQueries.detail(visitId)
  await queryClient.cancelQueries({ queryKey: query.queryKey }) // it may have been asked too early
  return readNow(query).catch(() => cachedVisit(visitId))
}
