import { isApiFailure } from '@/config/backend/api-error-code'

/** Google no longer honours the grant: asking again changes nothing until the user connects anew. */
export const isCalendarNeedsReconnectError = (error: unknown) =>
  isApiFailure(error, 409, 'calendar_connection_needs_reconnect')

/** Another user started the consent flow. */
export const isCalendarGrantClaimForbiddenError = (error: unknown) =>
  isApiFailure(error, 403, 'calendar_grant_claim_forbidden')
