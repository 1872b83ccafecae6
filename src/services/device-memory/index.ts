export {
  forgetCalendarConnection,
  rememberCalendarConnection,
  useHadCalendarConnection,
} from './calendar-connection'
export { clearDrivePicks, recordDrivePicks, withRecentDrivePicks } from './drive-picks'
export {
  dismissPatientFilesNotice,
  PATIENT_FILES_NOTICE,
  useIsPatientFilesNoticeDismissed,
} from './patient-files-notices'
