import { hashKey } from '@tanstack/react-query'
import { isCancel } from 'axios'
import { t } from '@/i18n'
import { isAnswerLost, isUnreachable, mayBeSentTwice } from '../backend/failure-class'
import { ownRequest, type Step } from '../backend/own-request'
import { queryClient } from './query-client'

/**
 * Did it happen? When the answer to a change is lost, the backend may have made it all the same. So it is asked once
 * more, before the person hears of a failure:
 * - `find` looks for what was made, also before the same is sent again. It gives null when there is nothing.
 * - What may be sent twice is sent again: that answer holds for both.
 * - Of the rest nobody can tell, and the person is told that (`failureText`).
 */
interface ChangeRules<Answer> {
  find?: () => Promise<Answer | null>
  /** The same was sent before, and its answer lost. */
  isSentAgain?: boolean
  hasOwnLimit?: boolean
}

/** Whoever waits for the answer has waited long by now. */
const LOOK_LIMIT_MS = 10_000

export async function ownChange<Answer>(
  send: (step: Step) => Promise<Answer>,
  { find, isSentAgain = false, hasOwnLimit }: ChangeRules<Answer> = {},
): Promise<Answer> {
  const made = find && isSentAgain ? await ownRequest(find) : null
  if (made !== null) return made
  try {
    return await ownRequest(send, { hasOwnLimit })
  } catch (error) {
    const ask = find ?? (!hasOwnLimit && mayBeSentTwice(error) ? send : undefined)
    if (!ask || !isAnswerLost(error) || isCancel(error)) throw error
    const answer = await ownRequest(ask, { limitMs: LOOK_LIMIT_MS }).catch((later: unknown) => {
      if (!find && !isUnreachable(later)) throw later
      return null
    })
    if (answer === null) throw error
    return answer
  }
}

/** What is said of a change that can neither be found nor sent twice. */
export const failureText = (error: unknown, failed: string) =>
  isAnswerLost(error) && navigator.onLine ? t('common.noAnswer') : failed

/** The cache remembers what was tried until five minutes after its screen is gone, or until somebody else signs in. */
export const wasAnswerLost = (input: unknown) =>
  queryClient
    .getMutationCache()
    .findAll({ status: 'error' })
    .some(({ state }) => isAnswerLost(state.error) && hashKey([state.variables]) === hashKey([input]))
