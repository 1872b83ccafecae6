import type { ReactNode, RefObject } from 'react'
import { cn } from 'tailwind-variants'
import { Skeleton } from '@/components/kit/status/skeleton'
import { ChatListError } from './chat-list-error'
import { ShowMoreChatsButton } from './show-more-chats-button'

/** As much of a list that is read page by page as its frame needs to know. */
export interface ChatListQuery {
  error: Error | null
  isPending: boolean
  dataUpdatedAt: number
  hasNextPage: boolean
  isFetchingNextPage: boolean
  fetchNextPage: () => unknown
  refetch: () => unknown
}

interface ChatListProps {
  id: string
  query: ChatListQuery
  emptyText: string
  showMoreLabel: string
  skeletonRows: number
  /** Folds the list away; takes the focus when "Show more" goes. */
  toggleRef: RefObject<HTMLElement | null>
  className?: string
  children: ReactNode[]
}

/** The body of a section and of a patient's chats: rows, or why there are none. */
export function ChatList({
  id,
  query,
  emptyText,
  showMoreLabel,
  skeletonRows,
  toggleRef,
  className,
  children,
}: ChatListProps) {
  const { error, isPending, hasNextPage, isFetchingNextPage } = query
  const isEmpty = !error && !isPending && children.length === 0
  return (
    <div
      id={id}
      aria-busy={isPending || isFetchingNextPage}
      className={cn('grid grid-cols-1 gap-0.5 pb-2', className)}
    >
      {isPending &&
        Array.from({ length: skeletonRows }, (_, row) => (
          <Skeleton key={row} className="mx-2.5 my-1.5 h-4" />
        ))}
      {/* What is there already stays when reading more of it fails. */}
      {children.length > 0 && <ul className="grid grid-cols-1 gap-0.5">{children}</ul>}
      {isEmpty && <p className="px-2.5 py-1 text-xs text-base-foreground-muted">{emptyText}</p>}
      {/* Once the list has been read, too many requests are news again. */}
      <ChatListError key={query.dataUpdatedAt} error={error} onRetry={() => void query.refetch()} />
      {!error && (
        <ShowMoreChatsButton
          canShowMore={hasNextPage}
          isLoadingMore={isFetchingNextPage}
          label={showMoreLabel}
          onShowMore={() => void query.fetchNextPage()}
          returnFocusRef={toggleRef}
        />
      )}
    </div>
  )
}
