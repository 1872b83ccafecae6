import { useLayoutEffect, useRef, type ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { Pagination } from '@/components/kit/data/pagination'
import { t } from '@/i18n'
import { ListError, UnreadableRecords } from './list-error'
import { LIST_STATE, type PagedListData } from './use-paged-list'

type PagedListProps = {
  list: PagedListData<unknown>
  onPageChange: (page: number) => void
  hasCompactPaging?: boolean
  /** Until there is anything to show. */
  skeleton: ReactNode
  /** When nothing could be read. */
  error: ReactNode
  empty: ReactNode
  /** The items. */
  children: ReactNode
}

/**
 * What is on screen stays, dimmed while the next page, search or filter is read. A failure is said beside it. So the
 * focus stays, too: in the column that sorts, on the page bar, in the list.
 */
export function PagedList({
  list,
  onPageChange,
  hasCompactPaging,
  skeleton,
  error,
  empty,
  children,
}: PagedListProps) {
  const { listState, isError, isOutdated, page, paging, retry, unreadableCount } = list
  const start = useStartOfPage(page, isOutdated && !isError)
  if (listState === LIST_STATE.Loading) return skeleton
  if (listState === LIST_STATE.Error) return error
  return (
    <>
      {isError && (
        <ListError text={t(isOutdated ? 'common.list.notLoaded' : 'common.list.outdated')} {...retry} />
      )}
      <UnreadableRecords count={unreadableCount} />
      <div
        aria-busy={isOutdated}
        className={cn('relative flex grow flex-col gap-4 transition-opacity', isOutdated && 'opacity-60')}
      >
        {/* With what stands above the list: its filters, or that the page could not be read. */}
        <div ref={start} className="absolute scroll-mt-24" />
        {listState === LIST_STATE.Empty ? empty : children}
      </div>
      {listState === LIST_STATE.Populated && paging.totalPages > 1 && (
        <Pagination compact={hasCompactPaging} page={page} {...paging} onPageChange={onPageChange} />
      )}
    </>
  )
}

/** Whoever turns a page stands at the end of the one before: what is marked by this comes into sight with the next one. */
function useStartOfPage(page: number, isBeingRead: boolean) {
  const start = useRef<HTMLDivElement>(null)
  const shownPage = useRef(page)
  useLayoutEffect(() => {
    if (isBeingRead || page === shownPage.current) return
    shownPage.current = page
    start.current?.scrollIntoView({ block: 'nearest' })
  }, [isBeingRead, page])
  return start
}
