import { PageBackButton } from '@/components/frame/page-back-button'
import { PageErrorState } from '@/components/frame/page-error-state'
import { PageHeader } from '@/components/kit/data/page-header'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { PagedList } from '@/components/lists/paged-list'
import { usePagedList } from '@/components/lists/use-paged-list'
import { usePageSearchParam } from '@/components/lists/use-page-search-param'
import { TrashEmptyState } from '@/components/visits-list/trash-empty-state'
import { VisitListByMonth } from '@/components/visits-list/visit-list-by-month'
import { t } from '@/i18n'
import { useTrashedVisits } from '@/services/visits'
import { TrashTable } from './-components/trash-table'

export function TrashPage() {
  const { page, changePage, leaveEmptyPage } = usePageSearchParam('/_private/trash')
  const list = usePagedList({ query: useTrashedVisits({ page }), page, onOutOfRange: leaveEmptyPage })
  return (
    <>
      <PageHeader
        layout="bordered"
        back={<PageBackButton />}
        title={t('trash.title')}
        subtitle={t('trash.subtitle')}
      />
      <div className="flex grow flex-col gap-4 p-4 md:px-8">
        <PagedList
          list={list}
          onPageChange={(next) => changePage({ pageIndex: next - 1 })}
          skeleton={<ListSkeleton label={t('visits.list.loading')} />}
          error={<PageErrorState message={t('common.requestError')} {...list.retry} />}
          empty={<TrashEmptyState />}
        >
          {/* Five columns don't fit on a phone: "Restore" would lie over the names, or out of sight. */}
          <div className="@3xl/page:hidden">
            <VisitListByMonth visits={list.items} trashed />
          </div>
          <div className="hidden @3xl/page:block">
            <TrashTable visits={list.items} />
          </div>
        </PagedList>
      </div>
    </>
  )
}
