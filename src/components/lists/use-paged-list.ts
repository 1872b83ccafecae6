import type { UseQueryResult } from '@tanstack/react-query'
import type { Page } from '@/config/backend/answers'
import { pagingOf } from './paging'
import { useListPageState } from './use-list-page-state'

type Answer<Item> = Pick<Page<Item>, 'data'> & Partial<Page<Item>>

interface PagedList<Item> {
  query: Pick<UseQueryResult<Answer<Item>>, 'data' | 'isError' | 'isLoading' | 'isPlaceholderData'>
  page: number
  /** Goes back to the first page. */
  onOutOfRange: () => void
}

/** What a screen shows of a list that the backend gives page by page. */
export function usePagedList<Item>({ query, page, onOutOfRange }: PagedList<Item>) {
  const { data, isError, isLoading, isPlaceholderData } = query
  const items = data?.data ?? []
  const itemCount = items.length
  const list = { isError, isLoading, isPlaceholderData, itemCount, page, onOutOfRange }
  return { items, listState: useListPageState(list), paging: pagingOf(data) }
}
