import { hashKey } from '@tanstack/react-query'
import { isAnswerLost } from '../backend/failure-class'
import type { Step } from '../backend/own-request'
import { queryClient } from './query-client'

/**
 * Makes a record that must not exist twice. Its answer may be lost although the backend made it, so `find` looks for it:
 * before the person hears of a failure, and before the same is sent again. It gives null when there is none.
 */
export const createOnce =
  <Answer, Input>(
    create: (input: Input) => Promise<Answer>,
    find: (input: Input) => Promise<Answer | null>,
  ) =>
  async (input: Input, step: Step): Promise<Answer> => {
    const findMade = () => step(() => find(input))
    const made = wasAnswerLost(input) ? await findMade() : null
    if (made !== null) return made
    try {
      return await step(() => create(input))
    } catch (error) {
      const madeNow = isAnswerLost(error) ? await findMade().catch(() => null) : null
      if (madeNow === null) throw error
      return madeNow
    }
  }

/** The cache remembers what was tried, until somebody else signs in. */
const wasAnswerLost = (input: unknown) =>
  queryClient
    .getMutationCache()
    .findAll({ status: 'error' })
    .some(({ state }) => isAnswerLost(state.error) && hashKey([state.variables]) === hashKey([input]))
