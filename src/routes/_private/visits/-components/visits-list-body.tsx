import { Button } from '@/components/kit/actions/button'
import { Tabs } from '@/components/kit/data/tabs'
import { Icons } from '@/components/kit/foundations/icons'
import { ListFilters } from '@/components/lists/list-filters'
import { ListSearchField } from '@/components/lists/list-search-field'
import { PagedList } from '@/components/lists/paged-list'
import { LIST_STATE } from '@/components/lists/use-paged-list'
import { PatientLinkDialogProvider } from '@/components/visit-header/patient-link-dialog'
import { VisitListByMonth } from '@/components/visits-list/visit-list-by-month'
import { t } from '@/i18n'
import { RecentlyDeletedVisits } from './recently-deleted-visits'
import type { useVisitsListData } from './use-visits-list-data'
import { useVisitsListFilters, VISITS_ROUTE_ID, type VisitsListFilters } from './use-visits-list-filters'
import { VisitsFilters } from './visits-filters'
import { VisitsEmptyState, VisitsListError, VisitsListSkeleton } from './visits-list-states'
import { VisitsWeeklySummary } from './visits-weekly-summary'

export const SESSIONS_TAB = 'sessions'
const RECENTLY_DELETED_TAB = 'recently-deleted'
export type VisitsTab = typeof SESSIONS_TAB | typeof RECENTLY_DELETED_TAB

type ListData = ReturnType<typeof useVisitsListData>
type VisitsListBodyProps = { view: VisitsTab; onViewChange: (view: VisitsTab) => void; list: ListData }

export function VisitsListBody({ view, onViewChange, list }: VisitsListBodyProps) {
  const { showOnly } = useVisitsListFilters()
  const clearSearch = () => list.setPaginatedSearchText('')

  function showOnlySessions(filters: VisitsListFilters) {
    onViewChange(SESSIONS_TAB)
    showOnly(filters)
  }

  return (
    <PatientLinkDialogProvider surface="calendar_list">
      <Tabs.Root
        variant="segmented"
        size="sm"
        value={view}
        onValueChange={(tab) => {
          if (tab === SESSIONS_TAB || tab === RECENTLY_DELETED_TAB) onViewChange(tab)
        }}
        className="flex grow flex-col gap-4"
      >
        {list.listState !== LIST_STATE.Error && !list.isEmptyWithCreateAction && (
          <VisitsWeeklySummary onShowOnly={showOnlySessions} />
        )}
        <Toolbar view={view} />
        <Tabs.Content value={SESSIONS_TAB} className="flex grow flex-col gap-4">
          <Sessions list={list} onClearFilters={() => showOnly({})} onClearSearch={clearSearch} />
        </Tabs.Content>
        <Tabs.Content value={RECENTLY_DELETED_TAB} className="flex grow flex-col gap-4">
          <RecentlyDeletedVisits
            // Another search begins on its first page.
            key={list.searchText}
            searchText={list.searchText}
            onClearSearch={clearSearch}
          />
        </Tabs.Content>
      </Tabs.Root>
    </PatientLinkDialogProvider>
  )
}

function Toolbar({ view }: { view: VisitsTab }) {
  const { filters, activeFiltersCount, changeFilters, clearFilters } = useVisitsListFilters()
  return (
    <div className="flex flex-wrap items-center gap-2">
      <ListSearchField
        path={VISITS_ROUTE_ID}
        placeholder={t('visits.search.placeholder')}
        className="w-auto flex-1 md:w-auto @xl/page:w-64 @xl/page:flex-none"
      />
      {view === SESSIONS_TAB && (
        <>
          <ListFilters activeCount={activeFiltersCount} onClearFilters={clearFilters}>
            <VisitsFilters filters={filters} onChange={changeFilters} />
          </ListFilters>
          {activeFiltersCount > 0 && (
            <Button
              variant="tertiary"
              size="sm"
              className="hidden @xl/page:inline-flex"
              onClick={clearFilters}
            >
              {t('visits.filters.clear')}
            </Button>
          )}
        </>
      )}
      <Tabs.List aria-label={t('trash.switch.label')} className="w-full @xl/page:ml-auto @xl/page:w-auto">
        <Tabs.Trigger value={SESSIONS_TAB}>{t('trash.switch.sessions')}</Tabs.Trigger>
        <Tabs.Trigger value={RECENTLY_DELETED_TAB}>
          <Icons.History />
          {t('trash.recentlyDeleted')}
        </Tabs.Trigger>
      </Tabs.List>
    </div>
  )
}

type SessionsProps = { list: ListData; onClearFilters: () => void; onClearSearch: () => void }

const Sessions = ({ list, onClearFilters, onClearSearch }: SessionsProps) => (
  <PagedList
    list={list}
    onPageChange={(page) => list.changePage({ pageIndex: page - 1 })}
    skeleton={<VisitsListSkeleton />}
    error={<VisitsListError {...list.retry} />}
    empty={
      <VisitsEmptyState
        searchText={list.searchText}
        isFiltered={list.isFiltered}
        onClearFilters={onClearFilters}
        onClearSearch={onClearSearch}
      />
    }
  >
    <VisitListByMonth visits={list.items} />
  </PagedList>
)
