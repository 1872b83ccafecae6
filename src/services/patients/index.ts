export * from './records'
export * from './medical-history'
export {
  fetchPatients,
  patientMutations,
  twelveMonthsBefore,
  type PatientListFilter,
  type PatientListRequest,
} from './api'
export { patientKeys } from './keys'
export { patientQueries } from './queries'
export { refreshPatientDetail } from './refresh'
export { useInfinitePatientList, usePatient, usePatientList } from './use-patients'
export * from './change-patient'
export * from './failures'
