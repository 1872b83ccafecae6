import { useMutation, useQuery, type UseMutationOptions, type UseQueryOptions } from '@tanstack/react-query'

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

type Effects<Answer, Input> = {
  onSuccess?: (answer: Answer, input: Input) => unknown
  onError?: (error: Error, input: Input) => unknown
}

/** A mutation whose own cache effects run before the screen's handlers; an effect's promise is awaited. */
export function useDomainMutation<Answer, Input = void>(
  mutate: (input: Input) => Promise<Answer>,
  effects: Effects<Answer, Input> = {},
  extras: MutationExtras<Answer, Input> = {},
) {
  return useMutation({
    ...extras,
    mutationFn: (input: Input) => mutate(input),
    onSuccess: async (...details) => {
      await effects.onSuccess?.(details[0], details[1])
      await extras.onSuccess?.(...details)
    },
    onError: async (...details) => {
      await effects.onError?.(details[0], details[1])
      await extras.onError?.(...details)
    },
  })
}
