import { useEffect, useEffectEvent } from 'react'
import type { useLastingQuery } from '@/config/queries/lasting-query'
import type { Listed, Page } from '@/config/backend/answers'

export const LIST_STATE = {
  Loading: 'loading',
  Error: 'error',
  Empty: 'empty',
  Populated: 'populated',
} as const
type ListState = (typeof LIST_STATE)[keyof typeof LIST_STATE]

type Answer<Item> = Listed<Item> & Partial<Page<Item>>
type ListQuery<Item> = Pick<
  ReturnType<typeof useLastingQuery>,
  'isError' | 'isFetching' | 'isPlaceholderData' | 'refetch'
> & {
  data: Answer<Item> | undefined
}

type PagedListRequest<Item> = {
  query: ListQuery<Item>
  page: number
  /** For a page that holds nothing (any more): goes back to one that does. */
  onOutOfRange?: () => void
}

export type PagedListData<Item> = ReturnType<typeof usePagedList<Item>>

/** What a screen shows of a list that the backend gives page by page; `PagedList` draws it. */
export function usePagedList<Item>({ query, page, onOutOfRange }: PagedListRequest<Item>) {
  const { data, isError, isFetching, isPlaceholderData } = query
  const items = data?.data ?? []
  const state = getListState(query)
  const isOutOfRange = state === LIST_STATE.Empty && page > 1 && onOutOfRange !== undefined
  const leavePage = useEffectEvent(() => onOutOfRange?.())
  useEffect(() => {
    if (isOutOfRange) leavePage()
  }, [isOutOfRange])
  return {
    items,
    listState: isOutOfRange ? LIST_STATE.Loading : state,
    page,
    paging: {
      pageSize: data?.meta?.perPage ?? 0,
      totalItems: data?.meta?.total ?? 0,
      totalPages: data?.meta?.lastPage ?? 1,
    },
    isError,
    unreadableCount: data?.unreadableCount,
    /** The items answer an earlier question: another page, search or filter. */
    isOutdated: isPlaceholderData,
    retry: { isRetrying: isFetching, onRetry: () => void query.refetch() },
  }
}

function getListState({ data, isError, isPlaceholderData }: ListQuery<unknown>): ListState {
  if (data && data.data.length > 0) return LIST_STATE.Populated
  // A placeholder is the last search's answer: that one found nothing, which says nothing about this one.
  if (data && !isPlaceholderData) return LIST_STATE.Empty
  return isError ? LIST_STATE.Error : LIST_STATE.Loading
}
