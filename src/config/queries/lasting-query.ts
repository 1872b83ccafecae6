import { hashKey, type UseQueryOptions } from '@tanstack/react-query'
import { useState } from 'react'
import { ANSWER_LIMIT_MS } from '../backend/own-request'
import { useDomainQuery, type QueryExtras } from './domain-hooks'

type AnyQuery<Answer> = Omit<UseQueryOptions<Answer>, 'select'>

export type LastingExtras<Answer, Selected = Answer> = QueryExtras<Answer, Selected> & {
  /** What the list belongs to, as a patient's sessions: it never stands in for the list of another one. */
  owner?: number
}

/**
 * A query for what people look at while it changes, above all lists: the last answer stays until the next one is
 * there, also when that fails or never comes.
 */
export function useLastingQuery<Answer, Selected = Answer>(
  query: AnyQuery<Answer>,
  { owner, ...extras }: LastingExtras<Answer, Selected> = {},
) {
  // A failure is said until an answer comes, so that nothing flashes while it is tried again.
  const asked = useDomainQuery(inTime(query), { refetchOnWindowFocus: 'always', ...extras })
  const [answered, setAnswered] = useState({ query, owner })
  if (asked.data !== undefined && hashKey(answered.query.queryKey) !== hashKey(query.queryKey)) {
    setAnswered({ query, owner })
  }
  // Watched, not copied: when the cache drops it, as for the next clinic, it is gone from the screen, too.
  const before = useDomainQuery(answered.query, { ...extras, enabled: false })

  const data = asked.data ?? (answered.owner === owner ? before.data : undefined)
  // Until an answer comes, so that the message stays while it is tried again.
  const isError = asked.isError || (asked.isFetchedAfterMount && asked.errorUpdatedAt > asked.dataUpdatedAt)
  return {
    data,
    dataUpdatedAt: asked.dataUpdatedAt,
    error: asked.error,
    failureCount: asked.failureCount,
    isError,
    isFetching: asked.isFetching,
    /** The question has failed, and there is no older answer to show. */
    isLoadingError: isError && data === undefined,
    isPending: !isError && data === undefined,
    /** What is shown answers an earlier question. */
    isPlaceholderData: asked.data === undefined && data !== undefined,
    refetch: asked.refetch,
  }
}

const inTime = <Answer>({ queryFn, ...query }: AnyQuery<Answer>): AnyQuery<Answer> => ({
  ...query,
  queryFn:
    typeof queryFn === 'function'
      ? ({ signal, ...context }) =>
          queryFn({ ...context, signal: AbortSignal.any([signal, AbortSignal.timeout(ANSWER_LIMIT_MS)]) })
      : queryFn,
})
