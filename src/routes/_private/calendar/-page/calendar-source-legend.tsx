import { cn } from 'tailwind-variants'
import { APPOINTMENT_SOURCE_ORDER, SOURCE_LOOK } from '@/components/schedule/calendar-source'
import { t } from '@/i18n'

export const CalendarSourceLegend = () => (
  <ul
    aria-label={t('visits.calendar.source.legendLabel')}
    className="flex flex-wrap gap-x-4 gap-y-1 text-xs text-base-foreground-muted"
  >
    {APPOINTMENT_SOURCE_ORDER.map((source) => (
      <li key={source} className="flex items-center gap-1.5">
        <span aria-hidden className={cn('h-3 w-1 rounded-full', SOURCE_LOOK[source].bar)} />
        {t(SOURCE_LOOK[source].legendText)}
      </li>
    ))}
  </ul>
)
