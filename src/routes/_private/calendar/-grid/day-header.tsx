import { format } from 'date-fns'
import { cn } from 'tailwind-variants'
import { DATE_LOCALE } from '@/i18n'

export const DayHeader = ({ day, isToday }: { day: Date; isToday: boolean }) => (
  <div
    aria-current={isToday ? 'date' : undefined}
    className={cn(
      'flex flex-col items-center gap-0.5 py-2 text-xs font-medium',
      isToday ? 'text-brand-foreground-subtle' : 'text-base-foreground-placeholder',
    )}
  >
    {format(day, 'EEE', { locale: DATE_LOCALE })}
    <span
      className={cn(
        'grid size-7 place-items-center rounded-full text-sm font-semibold tabular-nums',
        isToday ? 'bg-brand-background text-brand-foreground' : 'text-base-foreground',
      )}
    >
      {day.getDate()}
    </span>
  </div>
)
