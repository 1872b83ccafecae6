import { isNotFoundError, statusOf } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'

export const isPatientAlreadyInTeamError = (error: unknown) =>
  apiErrorCode(error) === 'patient_already_in_team'

/** The chosen person can't be on a care team, as not everybody can. */
export const isCareTeamRefusal = (error: unknown) => statusOf(error) === 422

const CLOSED_PATIENT_CODES: (string | null)[] = ['forbidden', 'chat_patient_forbidden']

/** The patient belongs to others: asking again, or somebody else's help, is all that remains. */
export const isPatientForbiddenError = (error: unknown) =>
  statusOf(error) === 403 && CLOSED_PATIENT_CODES.includes(apiErrorCode(error))

export const isClosedPatientError = (error: unknown) =>
  isPatientForbiddenError(error) || isNotFoundError(error)
