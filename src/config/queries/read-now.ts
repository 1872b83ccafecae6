import type { FetchQueryOptions, QueryKey } from '@tanstack/react-query'
import { queryClient } from './query-client'

/** As the backend has it at this moment. Tried once: somebody waits for the answer. */
export const readNow = <Answer, Key extends QueryKey>(query: FetchQueryOptions<Answer, Error, Answer, Key>) =>
  queryClient.fetchQuery({ ...query, staleTime: 0, retry: false })
