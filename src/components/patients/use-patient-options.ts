import { useState } from 'react'
import { uniqueItemsOfPages } from '@/config/backend/answers'
import { useDebouncedValue } from '@/hooks/use-debounced-value'
import { t } from '@/i18n'
import { formatPatientName, useInfinitePatientList, usePatient, type Patient } from '@/services/patients'
import { formatBirthDate } from './patient-age'

const SEARCH_AFTER_MS = 300

/** Two patients may have one name. */
const toOption = (patient: Patient) => ({
  value: String(patient.id),
  name: formatPatientName(patient) ?? '',
  label: [formatPatientName(patient), formatBirthDate(patient.dateOfBirth)].filter(Boolean).join(' · '),
})

/**
 * What every patient picker offers: the patients that match what is typed, page after page. Before anything is
 * typed, the selected patient is among them, however far down the list they stand.
 */
export function usePatientOptions(selectedPatientId: number | null = null) {
  const [patientSearch, setPatientSearch] = useState('')
  const search = patientSearch.trim()
  const name = useDebouncedValue(search, SEARCH_AFTER_MS)
  const patients = useInfinitePatientList({ filter: name ? { name } : undefined })
  // The answer to an earlier search may hold somebody else, whom a quick Enter would choose.
  const isPatientsLoading = patients.isPending || name !== search
  const found = isPatientsLoading ? [] : uniqueItemsOfPages(patients.data?.pages)
  const { data: selected } = usePatient(selectedPatientId ?? 0, { enabled: selectedPatientId !== null })
  const isSelectedMissing =
    selected && selected.id === selectedPatientId && !search && !found.some(({ id }) => id === selected.id)
  return {
    patientSearch,
    setPatientSearch,
    patientOptions: (isSelectedMissing ? [selected, ...found] : found).map(toOption),
    hasNextPage: patients.hasNextPage,
    isFetchingNextPage: patients.isFetchingNextPage,
    isPatientsLoading,
    hasFailed: patients.isError && !isPatientsLoading && found.length === 0,
    searchAgain: () => void patients.refetch(),
    fetchNextPage: () => void patients.fetchNextPage(),
  }
}
export type PatientOptions = ReturnType<typeof usePatientOptions>

/** Offers to create whom the search did not find: the first word is the first name. */
export function getPatientCreateOption(search: string) {
  const name = search.trim()
  const [firstName = '', ...otherWords] = name.split(/\s+/)
  return {
    label: name ? t('newVisit.patient.createNamed', { name }) : t('newVisit.patient.create'),
    prefill: { firstName, lastName: otherWords.join(' ') },
  }
}
