export {
  forgetCalendarConnection,
  rememberCalendarConnection,
  useHadCalendarConnection,
} from './calendar-connection'
export { clearDrivePicks, recordDrivePicks, withRecentDrivePicks, type PickedDriveFile } from './drive-picks'
export {
  dismissPatientFilesNotice,
  PATIENT_FILES_NOTICE,
  useIsPatientFilesNoticeDismissed,
  type PatientFilesNotice,
} from './patient-files-notices'
