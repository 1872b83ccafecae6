import { isApiFailure } from '@/config/backend/api-error-code'
import { getBackendFieldErrors } from '@/config/forms/form-errors'
import { t } from '@/i18n'

const failure = (status: number, code: string) => (error: unknown) => isApiFailure(error, status, code)

export const isVisitAlreadyCompletedError = failure(409, 'visit_already_completed')
export const isVisitScheduleConflictError = failure(409, 'visit_schedule_conflict')
export const isAudioExpiredError = failure(409, 'audio_expired')
export const isPrepNotesLockedError = failure(409, 'prep_notes_locked')
export const isInterruptionsShorterError = failure(409, 'recording_interruptions_shorter_than_stored')
export const isCalendarEventAlreadyLinkedError = failure(409, 'calendar_event_already_linked')
export const isCalendarEventNotLinkableError = failure(422, 'calendar_event_not_linkable')

/** Without its times, the same change may be taken. */
export function isVisitTimeRefusedError(error: unknown) {
  const { start_date, end_date } = getBackendFieldErrors(error)
  return isVisitScheduleConflictError(error) || start_date !== undefined || end_date !== undefined
}

/** Deleted by a colleague since the patient was chosen, or open to others alone by now. */
export const isPatientGoneError = (error: unknown) => getBackendFieldErrors(error).patient_id !== undefined

export const visitFailureText = (error: unknown, failed: string) =>
  isPatientGoneError(error) ? t('visits.patientGone') : failed
