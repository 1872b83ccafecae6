import { PageBackButton } from '@/components/frame/page-back-button'
import { PageHeader } from '@/components/kit/data/page-header'
import { Pagination } from '@/components/kit/data/pagination'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { LIST_STATE, shouldShowPagination } from '@/components/lists/list-state'
import { usePagedList } from '@/components/lists/use-paged-list'
import { usePageSearchParam } from '@/components/lists/use-page-search-param'
import { TrashEmptyState } from '@/components/visits-list/trash-empty-state'
import { t } from '@/i18n'
import { useTrashedVisits } from '@/services/visits'
import { TrashTable } from './-components/trash-table'

export function TrashPage() {
  const { page, changePage, leaveEmptyPage } = usePageSearchParam('/_private/trash')
  const query = useTrashedVisits({ page })
  const { items: visits, listState, paging } = usePagedList({ query, page, onOutOfRange: leaveEmptyPage })
  return (
    <>
      <PageHeader
        layout="bordered"
        back={<PageBackButton />}
        title={t('trash.title')}
        subtitle={t('trash.subtitle')}
      />
      <div className="flex grow flex-col gap-4 p-4 md:px-8">
        {listState === LIST_STATE.Loading && <ListSkeleton label={t('visits.list.loading')} />}
        {listState === LIST_STATE.Error && (
          <p role="alert" className="grid grow place-items-center text-sm text-base-foreground-muted">
            {t('common.requestError')}
          </p>
        )}
        {listState === LIST_STATE.Empty && <TrashEmptyState />}
        {listState === LIST_STATE.Populated && <TrashTable visits={visits} />}
        {shouldShowPagination({ listState, totalPages: paging.totalPages }) && (
          <Pagination page={page} {...paging} onPageChange={(next) => changePage({ pageIndex: next - 1 })} />
        )}
      </div>
    </>
  )
}
