import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { formatDurationHoursMinutes, getLocalTimeZone, toIsoDate } from '@/i18n/dates'
import { weekDays } from '@/i18n/weeks'
import { useWeekStartsOn } from '@/services/users'
import { LIVE_VISIT_STATUSES, useVisitSummary, type VisitSummary } from '@/services/visits'
import type { VisitsListFilters } from './use-visits-list-filters'

type VisitsWeeklySummaryProps = { onShowOnly: (filters: VisitsListFilters) => void }

/** The week in one line, with a way to what is still to be done. */
export function VisitsWeeklySummary({ onShowOnly }: VisitsWeeklySummaryProps) {
  const week = weekDays(useToday(), useWeekStartsOn()).map(toIsoDate)
  const { data, isLoadingError } = useVisitSummary({
    startDate: week[0] ?? '',
    endDate: week.at(-1) ?? '',
    timezone: getLocalTimeZone(),
  })
  if (isLoadingError) return null
  if (!data) {
    return (
      <div role="status" aria-label={t('visits.summary.loading')}>
        <Skeleton className="h-5 w-72 max-w-full" />
      </div>
    )
  }
  return (
    <section className="flex flex-wrap items-baseline gap-x-4 gap-y-1 text-sm text-base-foreground-muted">
      <h2 className="font-semibold text-base-foreground">{t('visits.summary.title')}</h2>
      {data.sessionsCount === 0 ? (
        <p>{t('visits.summary.none')}</p>
      ) : (
        <Counts summary={data} onShowOnly={onShowOnly} />
      )}
    </section>
  )
}

const Counts = ({ summary, onShowOnly }: VisitsWeeklySummaryProps & { summary: VisitSummary }) => (
  <>
    <span>
      <Count>{summary.sessionsCount}</Count> {t('visits.summary.sessions', { count: summary.sessionsCount })}
    </span>
    {summary.recordedSeconds > 0 && (
      <span>
        <Count>{formatDurationHoursMinutes(summary.recordedSeconds)}</Count> {t('visits.summary.recorded')}
      </span>
    )}
    {summary.withoutPatientCount > 0 && (
      <Button
        variant="tertiary"
        size="inline"
        // Holds the whole week, on whatever day it began.
        onClick={() => onShowOnly({ patient: 'not-linked', date: 'last-7-days' })}
      >
        {t('visits.summary.withoutPatient', { count: summary.withoutPatientCount })}
      </Button>
    )}
    {summary.inProgressCount > 0 && (
      <Button variant="tertiary" size="inline" onClick={() => onShowOnly({ status: LIVE_VISIT_STATUSES })}>
        {t('visits.summary.inProgress', { count: summary.inProgressCount })}
      </Button>
    )}
  </>
)

const Count = ({ children }: { children: ReactNode }) => (
  <b className="text-base-foreground tabular-nums">{children}</b>
)
