import { useInfiniteQuery } from '@tanstack/react-query'
import type { Page } from '@/config/backend/answers'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { useLastingQuery } from '@/config/queries/lasting-query'
import { fetchPatients, type PatientListRequest } from './api'
import { patientKeys } from './keys'
import { patientQueries } from './queries'
import type { Patient } from './records'

export const usePatient = (id: number, extras?: QueryExtras<Patient>) =>
  useDomainQuery(patientQueries.detail(id), extras)

export const usePatientList = (request: PatientListRequest, extras?: QueryExtras<Page<Patient>>) =>
  useLastingQuery(patientQueries.list(request), extras)

/** Page after page of the patients that match. */
export const useInfinitePatientList = (request: Omit<PatientListRequest, 'page'>) =>
  useInfiniteQuery({
    queryKey: patientKeys.infiniteList(request),
    queryFn: ({ pageParam, signal }) => fetchPatients({ ...request, page: pageParam }, { signal }),
    initialPageParam: 1,
    getNextPageParam: ({ meta }, pages) => (pages.length < meta.lastPage ? pages.length + 1 : undefined),
  })
