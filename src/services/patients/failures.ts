import { isApiClientError } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'

export const isPatientAlreadyInTeamError = (error: unknown) =>
  apiErrorCode(error) === 'patient_already_in_team'

export const isTooManyAttemptsError = (error: unknown) =>
  isApiClientError(error) && error.response?.status === 429
