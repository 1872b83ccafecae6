import { uniqueItemsOfPages } from '@/config/backend/answers'
import { useEffect } from 'react'
import { useChatList, useInfiniteChatList, type ChatListFilter } from '@/services/assistant'

const SEARCHED_PER_PAGE = 100

/** The newest chats, and while something is searched for all others, too: the backend searches no titles. */
export function useSearchedChats(filter: ChatListFilter | undefined, isSearching: boolean) {
  const newest = useChatList({ filter, page: 1 })
  const isMore = isSearching && (newest.data?.meta.lastPage ?? 1) > 1
  const all = useInfiniteChatList({ filter, perPage: SEARCHED_PER_PAGE }, { enabled: isMore })
  const { hasNextPage, isFetching, isError, fetchNextPage } = all
  useEffect(() => {
    if (isMore && hasNextPage && !isFetching && !isError) void fetchNextPage()
  }, [isMore, hasNextPage, isFetching, isError, fetchNextPage])

  const failed = isMore && isError ? all : newest
  return {
    chats: uniqueItemsOfPages([...(newest.data ? [newest.data] : []), ...(all.data?.pages ?? [])]),
    /** Nothing found yet says nothing. */
    isLooking: newest.isPending || (isMore && !isError && (isFetching || hasNextPage)),
    error: failed.error,
    retry: () => void failed.refetch(),
  }
}
