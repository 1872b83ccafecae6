import { cn } from 'tailwind-variants'
import { t, type TextKey } from '@/i18n'

/** Where an appointment comes from. They are always listed in this order. */
export const APPOINTMENT_SOURCE = { HALVEND: 'halvend', GOOGLE: 'google' } as const
export type AppointmentSource = (typeof APPOINTMENT_SOURCE)[keyof typeof APPOINTMENT_SOURCE]

export const APPOINTMENT_SOURCE_ORDER = Object.values(APPOINTMENT_SOURCE)

type SourceLook = { bar: string; surface: string; itemText: TextKey; legendText: TextKey }

export const SOURCE_LOOK: Record<AppointmentSource, SourceLook> = {
  [APPOINTMENT_SOURCE.HALVEND]: {
    bar: 'bg-brand-ring',
    surface: 'border-brand-border bg-brand-background-subtle hover:bg-brand-background-subtle-hover',
    itemText: 'visits.calendar.source.halvendItem',
    legendText: 'visits.calendar.source.halvend',
  },
  [APPOINTMENT_SOURCE.GOOGLE]: {
    bar: 'bg-success-ring',
    surface: 'border-success-border bg-success-background-subtle hover:bg-success-background-subtle-hover',
    itemText: 'visits.calendar.source.googleItem',
    legendText: 'visits.calendar.source.google',
  },
}

type CalendarSourceSplitBarProps = {
  sources: readonly AppointmentSource[]
  /** Runs the whole height of a block that has none to spare. */
  isShort?: boolean
}

/** Along the left edge of a positioned block, a part for each source. */
export const CalendarSourceSplitBar = ({ sources, isShort = false }: CalendarSourceSplitBarProps) => (
  <>
    <span
      aria-hidden
      data-slot="calendar-source-bar"
      className={cn(
        'absolute left-1 flex w-1 flex-col overflow-clip rounded-full',
        isShort ? 'inset-y-0' : 'inset-y-1',
      )}
    >
      {sources.map((source) => (
        <span key={source} className={cn('grow', SOURCE_LOOK[source].bar)} />
      ))}
    </span>
    <span className="sr-only overflow-clip">
      {sources.map((source) => t(SOURCE_LOOK[source].itemText)).join(', ')}
    </span>
  </>
)

type CalendarSourceBarProps = { source: AppointmentSource; isShort?: boolean }

export const CalendarSourceBar = ({ source, isShort }: CalendarSourceBarProps) => (
  <CalendarSourceSplitBar sources={[source]} isShort={isShort} />
)
