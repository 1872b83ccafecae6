import { isApiClientError } from '@/config/backend/api'

/** `refused` waits for the next change, `unreachable` is tried again without one. */
export type SaveOutcome = 'saved' | 'refused' | 'unreachable'

/** Timeouts, too many requests, an expired session: the same text may pass a little later. */
const PASSING_STATUSES = [401, 408, 419, 429]

export function isUnreachable(error: unknown) {
  if (!isApiClientError(error)) return false
  const status = error.response?.status
  return status === undefined || status >= 500 || PASSING_STATUSES.includes(status)
}

export const saveOutcomeOf = (request: Promise<unknown>): Promise<SaveOutcome> =>
  request.then(
    () => 'saved',
    (error: unknown) => (isUnreachable(error) ? 'unreachable' : 'refused'),
  )
