import { useState } from 'react'
import { Pagination } from '@/components/kit/data/pagination'
import { LIST_STATE, shouldShowPagination } from '@/components/lists/list-state'
import { usePagedList } from '@/components/lists/use-paged-list'
import { TrashEmptyState } from '@/components/visits-list/trash-empty-state'
import { VisitListByMonth } from '@/components/visits-list/visit-list-by-month'
import { t } from '@/i18n'
import { useTrashedVisits } from '@/services/visits'
import { VisitsListError, VisitsListSkeleton, VisitsNoResults } from './visits-list-states'

type RecentlyDeletedVisitsProps = { searchText: string; onClearSearch: () => void }

export function RecentlyDeletedVisits({ searchText, onClearSearch }: RecentlyDeletedVisitsProps) {
  const [page, setPage] = useState(1)
  const query = useTrashedVisits({ page, filter: searchText ? { search: searchText } : undefined })
  const { items: visits, listState, paging } = usePagedList({ query, page, onOutOfRange: () => setPage(1) })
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
