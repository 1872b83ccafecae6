import { isApiClientError } from './api'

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
