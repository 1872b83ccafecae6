import { z } from 'zod'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useUserRole } from '@/services/teams'
import { createKeptStore } from '@/utils/storage/kept-store'
import type { PatientSort } from './patients-search'

/** Each order as the backend names it. */
export const PATIENT_SORT_PARAM: Record<PatientSort, string> = {
  'name-asc': 'first_name',
  'name-desc': '-first_name',
  'date-desc': '-last_visit',
  'date-asc': 'last_visit',
  'sessions-desc': '-visits_count',
  'sessions-asc': 'visits_count',
  'age-asc': 'age',
  'age-desc': '-age',
}

const DEFAULT_SORT: PatientSort = 'name-asc'

const sortSchema = z.custom<PatientSort>((kept) => Object.hasOwn(PATIENT_SORT_PARAM, String(kept)))

const useSortStore = createKeptStore<{ sortByUser: Partial<Record<string, PatientSort>> }>(
  () => ({ sortByUser: {} }),
  {
    name: 'patients-sort-storage',
    kept: { sortByUser: z.record(z.string(), sortSchema) },
  },
)

/** The order in the address, else the one that this user chose last on this device. */
export function useRememberedPatientSort(given: PatientSort | undefined) {
  const { userId } = useUserRole()
  const remembered = useSortStore(({ sortByUser }) => sortByUser[String(userId)])

  function rememberSort(sort: PatientSort) {
    track(ANALYTICS_EVENT.PATIENT_LIST_SORTED, { sort })
    if (userId === null) return
    useSortStore.setState(({ sortByUser }) => ({ sortByUser: { ...sortByUser, [userId]: sort } }))
  }

  return { sort: given ?? remembered ?? DEFAULT_SORT, rememberSort }
}
