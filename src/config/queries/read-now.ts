import type { FetchQueryOptions, QueryKey } from '@tanstack/react-query'
import { pause } from '@/utils/waiting'
import { queryClient } from './query-client'

/** A clock that was set back would make what was read before it new for as long. */
const ALWAYS_STALE = -Infinity

/** As the backend has it at this moment. Tried once: somebody waits for the answer. */
export const readNow = <Answer, Key extends QueryKey>(query: FetchQueryOptions<Answer, Error, Answer, Key>) =>
  queryClient.fetchQuery({ ...query, staleTime: ALWAYS_STALE, retry: false })

/** Whoever presses "Copy" waits, and the browser lets them copy for some seconds only. */
const COPIED_WITHIN_MS = 2_000

/** For what leaves the page: somebody who has just come back may press before it shows what is being read. */
export async function newestOf<Answer, Key extends QueryKey>(
  query: FetchQueryOptions<Answer, Error, Answer, Key>,
): Promise<Answer | undefined> {
  const { queryKey } = query
  if (queryClient.isFetching({ queryKey, exact: true }) > 0) {
    const reading = queryClient.fetchQuery({ ...query, staleTime: ALWAYS_STALE }).catch(() => undefined)
    await Promise.race([reading, pause(COPIED_WITHIN_MS)])
  }
  return queryClient.getQueryData(queryKey)
}
