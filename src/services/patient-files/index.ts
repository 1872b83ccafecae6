export * from './records'
export { findPatientFile, patientFilesApi, type PatientFileRef } from './api'
export {
  invalidatePatientFiles,
  useDownloadPatientFile,
  useDownloadPatientFiles,
  usePatientFileContent,
  usePatientFiles,
  useRemovePatientFile,
  useRemovePatientFiles,
  useRetryPatientFile,
} from './queries'
export { usePatientFileStatuses } from './use-patient-file-statuses'
export { usePatientFilesByIds } from './use-patient-files-by-ids'
export { hasPageTotal, isRetryableFileFailure, isStillRead } from './reading-progress'
export { getPatientFileStatusLabel, patientFileFailureText, type FileStageLabel } from './status-label'
export { mergePatientFileRows, type PatientFileRow } from './file-rows'
