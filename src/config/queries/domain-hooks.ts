import { useMutation, useQuery, type UseMutationOptions, type UseQueryOptions } from '@tanstack/react-query'
import { pause } from '@/utils/waiting'
import { backendSession } from '../backend/backend-session'
import type { Step } from '../backend/own-request'
import { ownChange, wasAnswerLost } from './own-change'

/** What a screen may add to a domain's query: `enabled`, `select`, `refetchInterval` and the like. */
export type QueryExtras<Answer, Selected = Answer> = Omit<
  UseQueryOptions<Answer, Error, Selected>,
  'queryKey' | 'queryFn'
>

/** A domain's query with what the screen adds. Build it with `queryOptions<Answer>`, which leaves its key open. */
export const useDomainQuery = <Answer, Selected = Answer>(
  query: Omit<UseQueryOptions<Answer>, 'select'>,
  extras: QueryExtras<Answer, Selected> = {},
) => useQuery({ ...query, ...extras })

/** What a screen may add to a domain's mutation: its handlers above all. */
export type MutationExtras<Answer, Input = void> = Omit<
  UseMutationOptions<Answer, Error, Input>,
  'mutationFn'
>

interface Rules<Answer, Input> {
  /** For uploads, downloads, recordings and what a language model writes. */
  hasOwnLimit?: boolean
  /** Looks for what was made although its answer was lost (`ownChange`). Null when there is nothing. */
  find?: (input: Input) => Promise<Answer | null>
  /** Has the lists and records that the change touches read anew: a failure may hide that it was made, or that they are old. */
  refresh?: (input: Input) => unknown
  onSuccess?: (answer: Answer, input: Input) => unknown
  onError?: (error: Error, input: Input) => unknown
}

/** How long a screen waits for what follows a change, such as its record's newest state. */
const EFFECTS_LIMIT_MS = 10_000

/**
 * A mutation that belongs to whoever began it, ends in time (`ownRequest`), and has failed only when the change was not
 * made (`ownChange`). One with several requests takes each within `step`. The domain's own effects run before the
 * screen's handlers; an effect's promise is awaited.
 */
export function useDomainMutation<Answer, Input = void>(
  mutate: (input: Input, step: Step) => Promise<Answer>,
  { hasOwnLimit, find, refresh, ...effects }: Rules<Answer, Input> = {},
  extras: MutationExtras<Answer, Input> = {},
) {
  return useMutation({
    ...extras,
    mutationFn: (input: Input) =>
      ownChange((step) => mutate(input, step), {
        hasOwnLimit,
        find: find && (() => find(input)),
        isSentAgain: find !== undefined && wasAnswerLost(input),
      }),
    onSuccess: async (...details) => {
      await follow(effects.onSuccess?.(details[0], details[1]))
      await follow(refresh?.(details[1]))
      await extras.onSuccess?.(...details)
    },
    onError: async (...details) => {
      refresh?.(details[1])
      await follow(effects.onError?.(details[0], details[1]))
      await extras.onError?.(...details)
    },
  })
}

async function follow(effect: unknown) {
  if (!(effect instanceof Promise)) return
  const untilAuthorIsHere = backendSession.forThisUser()
  await Promise.race([effect, pause(EFFECTS_LIMIT_MS)])
  await untilAuthorIsHere()
}
