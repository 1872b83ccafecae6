import { useState } from 'react'
import { PagedList } from '@/components/lists/paged-list'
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
  const list = usePagedList({ query, page, onOutOfRange: () => setPage(1) })
  return (
    <>
      <p className="text-sm text-base-foreground-muted">{t('trash.subtitle')}</p>
      <PagedList
        list={list}
        onPageChange={setPage}
        skeleton={<VisitsListSkeleton />}
        error={<VisitsListError {...list.retry} />}
        empty={
          searchText ? (
            <VisitsNoResults searchText={searchText} onClearSearch={onClearSearch} />
          ) : (
            <TrashEmptyState />
          )
        }
      >
        <VisitListByMonth trashed visits={list.items} />
      </PagedList>
    </>
  )
}
