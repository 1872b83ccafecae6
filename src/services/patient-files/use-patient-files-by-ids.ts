import { useQueries, useQuery } from '@tanstack/react-query'
import { patientFileQueries } from './queries'
import type { PatientFile } from './records'

/** The files that chats and sources name by their ids. The rest of the list is read only when the first page lacks one. */
export function usePatientFilesByIds(patientId: number, ids: readonly string[]): PatientFile[] {
  const wanted = new Set(ids)
  const { data: first } = useQuery({
    ...patientFileQueries.list({ patientId, page: 1 }),
    enabled: wanted.size > 0,
  })
  const found = new Set(first?.data.map(({ id }) => id))
  const isComplete = !first || ids.every((id) => found.has(id))
  const rest = useQueries({
    queries: Array.from({ length: isComplete ? 0 : first.meta.lastPage - 1 }, (_, index) =>
      patientFileQueries.list({ patientId, page: index + 2 }),
    ),
  })
  return [first, ...rest.map(({ data }) => data)]
    .flatMap((page) => page?.data ?? [])
    .filter(({ id }) => wanted.has(id))
}
