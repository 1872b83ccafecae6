import { useState } from 'react'
import { Pagination } from '@/components/kit/data/pagination'
import { LIST_STATE, shouldShowPagination } from '@/components/lists/list-state'
import { pagingOf } from '@/components/lists/paging'
import { useListPageState } from '@/components/lists/use-list-page-state'
import { TrashEmptyState } from '@/components/visits-list/trash-empty-state'
import { VisitListByMonth } from '@/components/visits-list/visit-list-by-month'
import { t } from '@/i18n'
import { useTrashedVisits } from '@/services/visits'
import { VisitsListError, VisitsListSkeleton, VisitsNoResults } from './visits-list-states'

type RecentlyDeletedVisitsProps = { searchText: string; onClearSearch: () => void }

export function RecentlyDeletedVisits({ searchText, onClearSearch }: RecentlyDeletedVisitsProps) {
  const [page, setPage] = useState(1)
  const query = useTrashedVisits({ page, filter: searchText ? { search: searchText } : undefined })
  const visits = query.data?.data ?? []
  const paging = pagingOf(query.data)
  const listState = useListPageState({
    isError: query.isError,
    isLoading: query.isLoading,
    isPlaceholderData: query.isPlaceholderData,
    itemCount: visits.length,
    page,
    onOutOfRange: () => setPage(1),
  })
  return (
    <>
      <p className="text-sm text-base-foreground-muted">{t('trash.subtitle')}</p>
      {listState === LIST_STATE.Error && <VisitsListError onRetry={() => void query.refetch()} />}
      {listState === LIST_STATE.Loading && <VisitsListSkeleton />}
      {listState === LIST_STATE.Empty &&
        (searchText ? (
          <VisitsNoResults searchText={searchText} onClearSearch={onClearSearch} />
        ) : (
          <TrashEmptyState />
        ))}
      {listState === LIST_STATE.Populated && <VisitListByMonth trashed visits={visits} />}
      {shouldShowPagination({ listState, totalPages: paging.totalPages }) && (
        <Pagination page={page} {...paging} onPageChange={setPage} />
      )}
    </>
  )
}
