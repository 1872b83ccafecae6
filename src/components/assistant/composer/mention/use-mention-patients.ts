import { QueryObserver } from '@tanstack/react-query'
import { formatBirthDate } from '@/components/patients/patient-age'
import { queryClient } from '@/config/queries/query-client'
import { useDebouncedValue } from '@/hooks/use-debounced-value'
import {
  formatPatientName,
  patientQueries,
  usePatientList,
  type Patient,
  type PatientListRequest,
} from '@/services/patients'

export interface MentionPatient {
  id: number
  name: string
  /** Two patients may have one name. */
  birthDate: string | null
}

const SEARCH_AFTER_MS = 200
const MAX_PATIENTS = 8

const requestFor = (query: string): PatientListRequest => {
  const name = query.trim()
  return { filter: name ? { name } : undefined, perPage: MAX_PATIENTS, sort: '-last_visit' }
}

const toMentionPatients = (patients: readonly Patient[]): MentionPatient[] =>
  patients
    .filter(({ isEnabled }) => isEnabled)
    .slice(0, MAX_PATIENTS)
    .map((patient) => ({
      id: patient.id,
      name: formatPatientName(patient) ?? '',
      birthDate: formatBirthDate(patient.dateOfBirth),
    }))

/** The patients who may be meant by what stands after the "@". */
export function useMentionPatients(query: string, enabled: boolean) {
  const settledQuery = useDebouncedValue(query, SEARCH_AFTER_MS)
  const { data, isPending, isPlaceholderData, isLoadingError } = usePatientList(requestFor(settledQuery), {
    enabled,
  })
  return {
    patients: toMentionPatients(data?.data ?? []),
    isPending: enabled && (settledQuery !== query || isPending || isPlaceholderData),
    hasFailed: isLoadingError,
  }
}

/** The same at once, for an Enter that is faster than the list. Null when nobody could be looked for. */
export async function findMentionPatients(query: string): Promise<MentionPatient[] | null> {
  const search = patientQueries.list(requestFor(query))
  // Once somebody types on, the list has no more use for the same search, and would end it.
  const letGo = new QueryObserver(queryClient, search).subscribe(() => {})
  const page = await queryClient.fetchQuery(search).catch(() => null)
  letGo()
  return page && toMentionPatients(page.data)
}
