import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { isPlannedVisitStatus, visitQueries, type TranscriptionPipeline } from '@/services/visits'

/** A visit gets its pipeline when it starts, so that a copy from before says nothing. */
export async function resolveTranscriptionPipeline(visitId: number): Promise<TranscriptionPipeline> {
  const query = visitQueries.detail(visitId)
  const cached = queryClient.getQueryData(query.queryKey)
  if (cached && !isPlannedVisitStatus(cached.status)) return cached.transcriptionPipeline
  const visit = await readNow(query)
  return visit.transcriptionPipeline
}
