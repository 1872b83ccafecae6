import { useQuery } from '@tanstack/react-query'
import {
  mergePatientFileRows,
  PATIENT_FILE_STATE,
  usePatientFiles,
  usePatientFileStatuses,
} from '@/services/patient-files'
import { patientQueries } from '@/services/patients'
import { useWorkspaceUploads } from './use-workspace-uploads'
import type { WorkspaceFilter } from './workspace-file'

export type WorkspaceFiles = ReturnType<typeof useWorkspaceFiles>

/** The patient's newest files, those that the assistant wrote for them, and those on their way. */
export function useWorkspaceFiles(patientId: number) {
  const uploadedQuery = usePatientFiles({ patientId, page: 1 })
  const generatedQuery = useQuery(patientQueries.chatFiles(patientId))
  const { files, removedIds } = usePatientFileStatuses(patientId, uploadedQuery.data?.data ?? [])
  const uploaded = files.filter(({ id }) => !removedIds.has(id))
  const generated = generatedQuery.data ?? []

  const countInState = (state: string) => uploaded.filter((file) => file.state === state).length
  const uploads = useWorkspaceUploads(patientId, uploadedQuery, countInState(PATIENT_FILE_STATE.Processing))

  return {
    patientId,
    uploadedQuery,
    generatedQuery,
    uploads,
    /** Newest first. */
    rowsOf: (filter: WorkspaceFilter) =>
      mergePatientFileRows({
        uploaded,
        generated,
        filter: undefined,
        page: 1,
        source: filter === 'all' ? undefined : filter,
      }),
    count: (uploadedQuery.data?.meta.total ?? uploaded.length) + generated.length,
    failedCount: countInState(PATIENT_FILE_STATE.Failed) + uploads.failedCount,
  }
}
