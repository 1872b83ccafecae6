export * from './records'
export * from './medical-history'
export {
  fetchPatients,
  patientMutations,
  twelveMonthsBefore,
  type PatientListFilter,
  type PatientListRequest,
} from './api'
export { patientKeys, patientQueries } from './queries'
export { useCreatePatient, useInfinitePatientList, usePatient } from './use-patients'
export { isPatientAlreadyInTeamError, isTooManyAttemptsError } from './failures'
