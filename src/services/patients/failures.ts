import { isApiClientError } from '@/config/api'
import { apiErrorCode } from '@/config/api-error-code'

export const isPatientAlreadyInTeamError = (error: unknown) =>
  apiErrorCode(error) === 'patient_already_in_team'

export const isTooManyAttemptsError = (error: unknown) =>
  isApiClientError(error) && error.response?.status === 429
