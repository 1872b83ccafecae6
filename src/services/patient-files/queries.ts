import { queryOptions, useQuery } from '@tanstack/react-query'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { useLastingQuery } from '@/config/queries/lasting-query'
import { queryClient } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import {
  fetchPatientFileContent,
  fetchPatientFiles,
  fetchPatientFileStatuses,
  patientFilesApi,
  type PatientFileRef,
  type PatientFileRefs,
  type PatientFilesRequest,
} from './api'
import { withStatuses } from './reading-progress'
import type { PatientFilesPage, PatientFileStatus } from './records'

const patientFileKeys = createQueryKeys('patientFiles', {
  content: (file: PatientFileRef) => [file],
  list: (request: PatientFilesRequest) => [request],
  statuses: (files: PatientFileRefs) => [files],
})

export const patientFileQueries = {
  content: (file: PatientFileRef) =>
    queryOptions({
      queryKey: patientFileKeys.content(file),
      queryFn: ({ signal }) => fetchPatientFileContent(file, { signal }),
      // A file never changes: an open one is not loaded again when the lists are.
      staleTime: 'static',
      gcTime: Infinity,
    }),
  list: (request: PatientFilesRequest) =>
    queryOptions<PatientFilesPage>({
      queryKey: patientFileKeys.list(request),
      queryFn: ({ signal }) => fetchPatientFiles(request, { signal }),
    }),
  statuses: (files: PatientFileRefs) =>
    queryOptions({
      queryKey: patientFileKeys.statuses(files),
      queryFn: ({ signal }) => fetchPatientFileStatuses(files, { signal }),
    }),
}

export const usePatientFiles = (request: PatientFilesRequest) =>
  useLastingQuery(patientFileQueries.list(request), { owner: request.patientId })

export const usePatientFileContent = (file: PatientFileRef) => useQuery(patientFileQueries.content(file))

/** Ends when what is on the screen has come anew. */
const refreshFiles = () => queryClient.invalidateQueries({ queryKey: patientFileKeys.all })

export const invalidatePatientFiles = () => void refreshFiles()

/** The list and the last poll still say that the reading failed. */
function showRetried(retried: PatientFileStatus) {
  queryClient.setQueriesData<PatientFilesPage>(
    { queryKey: patientFileKeys.list.all },
    (page) => page && { ...page, data: withStatuses(page.data, [retried]) },
  )
  queryClient.setQueriesData<PatientFileStatus[]>(
    { queryKey: patientFileKeys.statuses.all },
    (statuses) => statuses && withStatuses(statuses, [retried]),
  )
  invalidatePatientFiles()
}

// The dialog stays until the row has left: it takes the next one from under the hand.
const refreshing = { refresh: refreshFiles }

export const useRetryPatientFile = (extras?: MutationExtras<PatientFileStatus, PatientFileRef>) =>
  useDomainMutation(patientFilesApi.retry, { onSuccess: showRetried }, extras)

export const useRemovePatientFile = (extras?: MutationExtras<void, PatientFileRef>) =>
  useDomainMutation(patientFilesApi.remove, refreshing, extras)

export const useRemovePatientFiles = (extras?: MutationExtras<void, PatientFileRefs>) =>
  useDomainMutation(patientFilesApi.removeMany, refreshing, extras)

export const useDownloadPatientFile = (extras?: MutationExtras<void, PatientFileRef>) =>
  useDomainMutation(patientFilesApi.download, { hasOwnLimit: true }, extras)

export const useDownloadPatientFiles = (extras?: MutationExtras<void, PatientFileRefs>) =>
  useDomainMutation(patientFilesApi.downloadMany, { hasOwnLimit: true }, extras)
