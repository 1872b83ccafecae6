import { formatCompactDateTime, formatDateTime, formatShortDateTime } from '@/i18n/dates'
import type { VisitDetail } from '@/services/visits'

/** Beside the visit's name. */
export function VisitStart({
  visit: { name, startDate },
}: {
  visit: Pick<VisitDetail, 'name' | 'startDate'>
}) {
  /** The default name is the start already. */
  const isInName = !name || name === formatShortDateTime(startDate)
  return (
    <>
      {!isInName && (
        <time
          dateTime={startDate}
          className="shrink-0 text-sm text-base-foreground-placeholder max-md:hidden print:hidden"
        >
          {formatCompactDateTime(startDate)}
        </time>
      )}
      {/* Paper is read next year, too. */}
      <time dateTime={startDate} className="hidden shrink-0 text-sm print:inline">
        {formatDateTime(startDate)}
      </time>
    </>
  )
}
