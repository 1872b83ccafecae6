import { isUnauthorizedError } from '@/config/backend/api'
import { isConnectionFailure } from '@/config/backend/failure-class'
import type { Step } from '@/config/backend/own-request'
import { forThisUser, isUserAway } from '@/services/auth'
import { waitForConnection } from '@/utils/waiting'
import { fetchVisit, updateVisit } from '../api'
import { recordingEffects } from '../changes/recording-effects'
import { isVisitAlreadyCompletedError } from '../failures'
import type { VisitUpdateRequest } from '../requests'
import type { VisitDetail } from '../visit-detail'
import { isOverVisitStatus } from '../visit-status'

/**
 * What was recorded must reach the backend, however bad the connection is. A request that got no answer, or only a
 * gateway's, is sent again: after 2, 4, 8 and then every 10 seconds, and at once when the network returns. Ten
 * failures are the end, not counting those while the browser knows that it is offline. When the session ends, the
 * request waits until its user is back. One that is aborted fails at once.
 */

const MAX_FAILURES = 10
const MAX_WAIT_MS = 10_000

export async function sendOverBadConnection<Answer>(
  send: (isRetry: boolean) => Promise<Answer>,
  signal?: AbortSignal,
): Promise<Answer> {
  const userIsSignedIn = forThisUser()
  let failures = 0
  for (let isRetry = false; ; isRetry = true) {
    await userIsSignedIn()
    try {
      return await send(isRetry)
    } catch (error) {
      if (isUserAway() && isUnauthorizedError(error)) continue
      if (navigator.onLine) failures += 1
      if (!isConnectionFailure(error) || failures >= MAX_FAILURES) throw error
      await waitForConnection(Math.min(1_000 * 2 ** failures, MAX_WAIT_MS), signal)
    }
  }
}

/** `step` ends the update in time. */
export async function sendVisitUpdate(
  update: VisitUpdateRequest,
  step: Step = (ask) => ask(),
): Promise<VisitDetail> {
  if (isOverVisitStatus(update.status)) await recordingEffects()?.beforeEnd(update)
  return step(() => updateVisit(update))
}

export const updateVisitWithRetry = (update: VisitUpdateRequest): Promise<VisitDetail> =>
  sendOverBadConnection((isRetry) => (isRetry ? sendAgain(update) : sendVisitUpdate(update)), update.signal)

/** An earlier attempt may have completed the visit although its answer was lost. */
const sendAgain = (update: VisitUpdateRequest) =>
  sendVisitUpdate(update).catch((error: unknown) => {
    if (isVisitAlreadyCompletedError(error)) return fetchVisit(update.id, { signal: update.signal })
    throw error
  })
