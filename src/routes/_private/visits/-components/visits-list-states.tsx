import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Skeleton } from '@/components/kit/status/skeleton'
import { ListLoadError } from '@/components/lists/list-error'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { useScheduleNow } from './use-schedule-now'

type NoResultsProps = {
  searchText: string
  isFiltered?: boolean
  onClearFilters?: () => void
  onClearSearch: () => void
}

export function VisitsEmptyState(props: NoResultsProps) {
  const scheduleNow = useScheduleNow()
  if (props.searchText || props.isFiltered) return <VisitsNoResults {...props} />
  return (
    <EmptyState
      fillOnMobile
      primaryActionOnMobile
      icon={Icons.Calendar}
      title={t('visits.list.empty.title')}
      description={t('visits.list.empty.description')}
      action={(variant) => <StartNewSessionMenu size="sm" variant={variant} onSchedule={scheduleNow} />}
    />
  )
}

export const VisitsNoResults = ({
  searchText: query,
  isFiltered = false,
  onClearFilters,
  onClearSearch,
}: NoResultsProps) =>
  isFiltered && onClearFilters ? (
    <EmptyState
      fillOnMobile
      icon={Icons.SlidersHorizontal}
      title={t('visits.list.noFilterMatches.title')}
      description={t('visits.list.noFilterMatches.description')}
      action={
        <Button variant="secondary" size="sm" onClick={onClearFilters}>
          {t('visits.list.noFilterMatches.clear')}
        </Button>
      }
    />
  ) : (
    <EmptyState
      fillOnMobile
      icon={Icons.Search}
      title={t('visits.list.noResults.title', { query })}
      description={t('visits.list.noResults.description')}
      action={
        <Button variant="secondary" size="sm" onClick={onClearSearch}>
          {t('visits.list.noResults.clear')}
        </Button>
      }
    />
  )

export const VisitsListError = (retry: { isRetrying: boolean; onRetry: () => void }) => (
  <ListLoadError
    title={t('visits.list.error.title')}
    description={t('visits.list.error.description')}
    {...retry}
  />
)

const ROWS = [1, 2, 3, 4, 5]

export const VisitsListSkeleton = () => (
  <div role="status" aria-busy aria-label={t('visits.list.loading')} className="grid gap-4">
    <Skeleton className="h-5 w-28" />
    {ROWS.map((row) => (
      <div key={row} className="flex items-center gap-5 px-2">
        <Skeleton className="size-10 max-md:hidden" />
        <div className="grid grow gap-2">
          <Skeleton className="h-4 w-48" />
          <Skeleton className="h-3 w-20" />
        </div>
        <Skeleton className="h-5 w-20" />
      </div>
    ))}
  </div>
)
