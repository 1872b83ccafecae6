import { usePagedList } from '@/components/lists/use-paged-list'
import { useLastingQuery } from '@/config/queries/lasting-query'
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
  const chatFiles = useLastingQuery(patientQueries.chatFiles(patientId), { owner: patientId })
  const { files, removedIds } = usePatientFileStatuses(patientId, uploads.data?.data ?? [])

  const uploaded = files.filter(({ id }) => !removedIds.has(id))
  const generated = chatFiles.data ?? []
  const rows = mergePatientFileRows({ uploaded, generated, filter, page, source })

  const isGeneratedOnly = source === PATIENT_FILE_ORIGIN.Generated
  const deciding = isGeneratedOnly ? chatFiles : uploads
  // What the assistant wrote is not paged.
  const meta = isGeneratedOnly ? undefined : uploads.data?.meta
  const list = usePagedList({
    query: {
      ...deciding,
      data: deciding.data && { data: rows, meta, unreadableCount: uploads.data?.unreadableCount },
    },
    page,
    onOutOfRange: () => setPage(Math.min(page - 1, uploads.data?.meta.lastPage ?? 1)),
  })
  return {
    ...list,
    uploaded,
    hasFiles: (uploads.data?.meta.total ?? 0) > 0 || generated.length > 0,
    meta,
  }
}
