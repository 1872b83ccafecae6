/*
 * Lays out a row of the visits list from a start date, a title the caller renders, and optional
 * slots for patient, badge and action. The frame owns the styling and hands the title's classes to
 * the caller, so a link and plain text can stand in the same place.
 */
import { format } from 'date-fns'
import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { DATE_LOCALE, t } from '@/i18n'

type VisitRowFrameProps = {
  startDate: string
  isUntitled: boolean
  /** Whose session it is, where it isn't one's own. */
  clinicianName?: string | null
  /**
   * The caller has to put the given class name on its element, since truncation and the layer that
   * covers the row come with it.
   */
  renderTitle: (className: string) => ReactNode
  patient?: ReactNode
  badge?: ReactNode
  action?: ReactNode
  /** In the trash: nothing opens it. */
  trashed?: boolean
}

/**
 * With an English locale, a start on May 4 at 14:05 gives "May 4" for 'MMM d' and "2:05 PM" for
 * 'h:mm a'.
 */
const write = (startDate: string, pattern: string) => format(startDate, pattern, { locale: DATE_LOCALE })

/** Where everything stands in a row of visits. Its title's link covers the row; buttons stay above it. */
export function VisitRowFrame({
  startDate,
  isUntitled,
  clinicianName,
  renderTitle,
  patient,
  badge,
  action,
  trashed = false,
}: VisitRowFrameProps) {
  // A trashed row leaves out the hover and open-menu backgrounds. The wrapper around `action` is
  // `relative` so that it stacks above the title's covering layer and gets its own clicks.
  return (
    <li
      className={cn(
        'relative flex items-center gap-3 border-b border-base-border px-2 py-3 last:border-b-0 @xl/page:gap-5',
        !trashed && 'hover:bg-base-background-hover has-data-[state=open]:bg-base-background-hover',
      )}
    >
      <DayOfMonth startDate={startDate} />
      <div className="grid min-w-0 grow gap-0.5">
        {renderTitle(
          cn(
            'truncate text-sm font-semibold covers-row focus-visible:after:rounded-md',
            isUntitled && 'font-normal text-base-foreground-muted',
          ),
        )}
        <span className="text-xs text-base-foreground-placeholder tabular-nums">
          <span className="@xl/page:hidden">{write(startDate, 'MMM d')} · </span>
          {write(startDate, 'h:mm a')}
          {clinicianName && ` · ${t('visits.clinician', { name: clinicianName })}`}
        </span>
      </div>
      <div className="flex shrink-0 flex-col items-end gap-1 @xl/page:flex-row @xl/page:items-stretch @xl/page:gap-3">
        {patient && <div className="flex min-w-0 items-center">{patient}</div>}
        {badge && <div className="flex items-center justify-end @xl/page:w-28">{badge}</div>}
      </div>
      {action && <div className="relative shrink-0">{action}</div>}
    </li>
  )
}

const DayOfMonth = ({ startDate }: { startDate: string }) => (
  <time dateTime={startDate} className="hidden w-10 shrink-0 justify-items-center @xl/page:grid">
    <span className="text-xl/none font-bold tabular-nums">{write(startDate, 'd')}</span>
    <span className="text-xs text-base-foreground-placeholder uppercase">{write(startDate, 'EEE')}</span>
  </time>
)
