export * from './records'
export { patientFilesApi, type PatientFileRef, type PatientFileRefs } from './api'
export {
  invalidatePatientFiles,
  useDiscardPatientFile,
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
export {
  CHAT_POLL_INTERVAL_MS,
  FILES_READ_FAST_POLL_MS,
  hasPageTotal,
  isRetryableFileFailure,
} from './reading-progress'
export { getPatientFileStatusLabel, patientFileFailureText, type FileStageLabel } from './status-label'
export { mergePatientFileRows, type PatientFileRow } from './file-rows'
