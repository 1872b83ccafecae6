import type { PatientFilters } from './patients-search'

/** Why no patient is listed. */
export type PatientsEmptyReason =
  | 'no-search-matches'
  | 'no-filter-matches'
  | 'no-caseload'
  | 'no-unassigned'
  | 'no-assigned-patients'
  | 'no-patients-yet'

type EmptyList = PatientFilters & { name: string; isCaseloadOnly: boolean }

export function getPatientsEmptyReason(list: EmptyList): PatientsEmptyReason {
  if (list.name) return 'no-search-matches'
  if (list.lastSession || list.sessions) return 'no-filter-matches'
  if (list.scope) return list.scope === 'mine' ? 'no-caseload' : 'no-unassigned'
  return list.isCaseloadOnly ? 'no-assigned-patients' : 'no-patients-yet'
}
