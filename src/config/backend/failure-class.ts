import { isApiClientError, isMaintenanceError } from './api'

const GATEWAY_STATUSES = new Set([502, 503, 504])

/** No answer, or only a gateway's: the backend may have done what it was asked for. */
export const isAnswerLost = (error: unknown): boolean =>
  isApiClientError(error) &&
  !isMaintenanceError(error) &&
  (!error.response || GATEWAY_STATUSES.has(error.response.status))

/** What became of a request, in one word for analytics. */
export function toErrorClass(
  error: unknown,
): 'network' | 'validation' | 'rate_limited' | 'server' | 'unknown' {
  if (!isApiClientError(error)) return 'unknown'
  if (!error.response) return 'network'
  const { status } = error.response
  if (status === 422) return 'validation'
  if (status === 429) return 'rate_limited'
  return status >= 500 ? 'server' : 'unknown'
}
