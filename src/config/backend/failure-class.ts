import { isCancel, type AxiosError } from 'axios'
import { ZodError } from 'zod'
import { isApiClientError, isMaintenanceError, statusOf } from './api'

/**
 * "Will it pass by itself?" has several answers, for it depends on what another try may cost:
 * - `isAnswerLost` is about a change that the backend may have made: one asks first (`ownChange`).
 * - `isConnectionFailure` is about what was recorded, or written into a note. It is sent again, also through maintenance.
 * - `isUnreachable` is about the text that somebody types. It only ever replaces itself, so faults of the backend
 *   and an expired session count, too.
 * - `isWorthReadingAgain` is about reading, which changes nothing: all but what a second try would only repeat.
 *
 * One more rule stands with its subject: recorded audio waits unless the backend names a reason to drop it
 * (`classifyAudioUploadError`).
 */

export const hasNoAnswer = (error: unknown): error is AxiosError => isApiClientError(error) && !error.response

const GATEWAY_STATUSES = [502, 503, 504]
/** Timeouts, too many requests, an expired session: the same text may pass a little later. */
const PASSING_STATUSES = [401, 408, 419, 429]
/** Answers that a second try would only repeat. */
const FINAL_STATUSES = [401, 403, 404, 419, 429]

const hasStatus = (error: unknown, statuses: readonly number[]) => statuses.includes(statusOf(error) ?? 0)

const hasOnlyGatewayAnswer = (error: unknown) => hasNoAnswer(error) || hasStatus(error, GATEWAY_STATUSES)

/** The backend has done what it was asked for, and says so in a form that these screens don't know. */
export const isAnswerUnreadable = (error: unknown): boolean => error instanceof ZodError

/** The backend may have done what it was asked for. Maintenance has not. */
export const isAnswerLost = (error: unknown): boolean =>
  isAnswerUnreadable(error) || (hasOnlyGatewayAnswer(error) && !isMaintenanceError(error))

/** Sent again, the request changes nothing more. */
export const mayBeSentTwice = (error: unknown): boolean =>
  isApiClientError(error) &&
  (error.config?.isRepeatable ?? !['get', 'post'].includes(error.config?.method ?? 'get'))

export const isConnectionFailure = (error: unknown): boolean =>
  hasOnlyGatewayAnswer(error) && !isCancel(error)

export const isServerFault = (error: unknown): boolean => (statusOf(error) ?? 0) >= 500

export const isUnreachable = (error: unknown): boolean =>
  hasNoAnswer(error) || isServerFault(error) || hasStatus(error, PASSING_STATUSES)

export const isWorthReadingAgain = (error: unknown): boolean =>
  !isAnswerUnreadable(error) &&
  !isMaintenanceError(error) &&
  !isCancel(error) &&
  !hasStatus(error, FINAL_STATUSES)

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
