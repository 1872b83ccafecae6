import { useInfiniteQuery } from '@tanstack/react-query'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import {
  useDomainMutation,
  useDomainQuery,
  type MutationExtras,
  type QueryExtras,
} from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { fetchPatients, patientMutations, type PatientListRequest } from './api'
import { patientKeys, patientQueries } from './queries'
import type { Patient, PatientInput } from './records'

export const usePatient = (id: number, extras?: QueryExtras<Patient>) =>
  useDomainQuery(patientQueries.detail(id), extras)

/** Page after page of the patients that match. */
export const useInfinitePatientList = (request: Omit<PatientListRequest, 'page'>) =>
  useInfiniteQuery({
    queryKey: patientKeys.infiniteList(request),
    queryFn: ({ pageParam, signal }) => fetchPatients({ ...request, page: pageParam }, { signal }),
    initialPageParam: 1,
    getNextPageParam: ({ meta }, pages) => (pages.length < meta.lastPage ? pages.length + 1 : undefined),
  })

function refreshPatientLists() {
  for (const queryKey of [patientKeys.list.all, patientKeys.infiniteList.all]) {
    void queryClient.invalidateQueries({ queryKey })
  }
}

export const useCreatePatient = (extras?: MutationExtras<Patient, PatientInput>) =>
  useDomainMutation(
    patientMutations.create,
    {
      onSuccess: () => {
        track(ANALYTICS_EVENT.PATIENT_ADDED)
        refreshPatientLists()
      },
    },
    extras,
  )
