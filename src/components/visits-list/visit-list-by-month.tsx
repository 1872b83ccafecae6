import { format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'
import type { Visit } from '@/services/visits'
import { VisitRow } from './visit-row'

type VisitListByMonthProps = { visits: readonly Visit[]; showPatient?: boolean; trashed?: boolean }

/** Visits in the order given, under the names of their months. */
export const VisitListByMonth = ({ visits, ...row }: VisitListByMonthProps) => (
  <div className="ph-no-capture grid grid-cols-[minmax(0,1fr)] gap-6">
    {[...groupByMonth(visits)].map(([month, visitsOfMonth]) => (
      <section key={month} aria-label={month} className="grid grid-cols-[minmax(0,1fr)]">
        <h2 className="sticky top-0 z-10 bg-base-background py-2 text-sm font-semibold text-base-foreground-muted">
          {month}
        </h2>
        {/* What the keyboard chooses stays clear of the month's name. */}
        <ul className="[&_:is(a,button)]:scroll-mt-9">
          {visitsOfMonth.map((visit) => (
            <VisitRow key={visit.id} visit={visit} {...row} />
          ))}
        </ul>
      </section>
    ))}
  </div>
)

const monthOf = ({ startDate }: Visit) => format(startDate, 'MMMM yyyy', { locale: DATE_LOCALE })

const groupByMonth = (visits: readonly Visit[]) =>
  visits.reduce((months, visit) => {
    const month = monthOf(visit)
    return months.set(month, [...(months.get(month) ?? []), visit])
  }, new Map<string, Visit[]>())
