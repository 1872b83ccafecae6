import { useQuery } from '@tanstack/react-query'
import { useListPageState } from '@/components/lists/use-list-page-state'
import {
  mergePatientFileRows,
  PATIENT_FILE_ORIGIN,
  usePatientFiles,
  usePatientFileStatuses,
} from '@/services/patient-files'
import { patientQueries } from '@/services/patients'
import type { useFilesView } from './use-files-view'

/** The rows that a view of the patient's files shows, and where they stand. */
export function usePatientFileList(
  patientId: number,
  { page, filter, source, setPage }: ReturnType<typeof useFilesView>,
) {
  const uploads = usePatientFiles({ patientId, page, filter })
  const chatFiles = useQuery(patientQueries.chatFiles(patientId))
  const { files, removedIds } = usePatientFileStatuses(patientId, uploads.data?.data ?? [])

  const uploaded = files.filter(({ id }) => !removedIds.has(id))
  const generated = chatFiles.data ?? []
  const rows = mergePatientFileRows({ uploaded, generated, filter, page, source })

  const isGeneratedOnly = source === PATIENT_FILE_ORIGIN.Generated
  const deciding = isGeneratedOnly ? chatFiles : uploads
  const listState = useListPageState({
    // The rows of the page before stay until the next ones are there.
    isLoading: deciding.isPending || (uploads.isPlaceholderData && rows.length === 0),
    isError: deciding.isLoadingError,
    isPlaceholderData: false,
    itemCount: rows.length,
    page,
    onOutOfRange: () => setPage(Math.min(page - 1, uploads.data?.meta.lastPage ?? 1)),
  })
  return {
    uploaded,
    rows,
    listState,
    refetch: deciding.refetch,
    hasFiles: (uploads.data?.meta.total ?? 0) > 0 || generated.length > 0,
    /** Of the uploaded files; what the assistant wrote is not paged. */
    meta: isGeneratedOnly ? undefined : uploads.data?.meta,
  }
}
