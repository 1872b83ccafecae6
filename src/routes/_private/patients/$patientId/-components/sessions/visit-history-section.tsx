import type { ReactNode } from 'react'
import { PageErrorState } from '@/components/frame/page-error-state'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { ListFilters } from '@/components/lists/list-filters'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { PagedList } from '@/components/lists/paged-list'
import { usePagedList } from '@/components/lists/use-paged-list'
import { VisitHistoryTable } from '@/components/patients/visit-history-table'
import { VisitListByMonth } from '@/components/visits-list/visit-list-by-month'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { useVisitList, type Visit } from '@/services/visits'
import { VisitHistoryFilters } from './visit-history-filters'
import { buildVisitHistoryQuery, useVisitHistorySearch } from './visit-history-search'

/** The patient's sessions, newest first. */
export function VisitHistorySection({ patientId, action }: { patientId: number; action: ReactNode }) {
  const { search, filtersCount, changeFilters, clearFilters, showPage, leavePage } = useVisitHistorySearch()
  const query = useVisitList(buildVisitHistoryQuery(patientId, search, useToday()))
  const list = usePagedList({ query, page: search.sessionsPage ?? 1, onOutOfRange: leavePage })
  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <ListFilters activeCount={filtersCount} onClearFilters={clearFilters}>
          <VisitHistoryFilters filters={search} onChange={changeFilters} />
        </ListFilters>
        <div className="ml-auto">{action}</div>
      </div>
      <PagedList
        list={list}
        onPageChange={showPage}
        skeleton={<ListSkeleton label={t('patients.sessions.loading')} />}
        error={<PageErrorState message={t('patients.sessions.error')} {...list.retry} />}
        empty={<VisitHistoryEmptyState onClearFilters={filtersCount > 0 ? clearFilters : undefined} />}
      >
        <Visits visits={list.items} />
      </PagedList>
    </>
  )
}

const Visits = ({ visits }: { visits: Visit[] }) =>
  useIsMobile() ? (
    <VisitListByMonth showPatient={false} visits={visits} />
  ) : (
    <VisitHistoryTable visits={visits} />
  )

const VisitHistoryEmptyState = ({ onClearFilters }: { onClearFilters?: () => void }) =>
  onClearFilters ? (
    <EmptyState
      icon={Icons.Calendar}
      title={t('patients.sessions.noFilterMatches')}
      action={
        <Button size="sm" variant="secondary" onClick={onClearFilters}>
          {t('patients.filters.sheet.clear')}
        </Button>
      }
    />
  ) : (
    <EmptyState
      icon={Icons.Calendar}
      title={t('patients.sessions.empty.title')}
      description={t('patients.sessions.empty.description')}
    />
  )
