import type { ReactNode } from 'react'
import { cn } from 'tailwind-variants'
import { CardButton } from '@/components/kit/actions/card-button'
import { APPOINTMENT_SOURCE, SOURCE_LOOK } from '@/components/schedule/calendar-source'
import { t } from '@/i18n'
import { calendarEventKey } from '@/services/google-calendar'
import { CalendarEventPopover } from '../-popovers/calendar-event-popover'
import type { layoutLongEvents } from './calendar-entries'
import { getEventTitle } from './describe-member'

const LANE_REM = 1.125

type LongEventsProps = ReturnType<typeof layoutLongEvents> & { children: ReactNode }

/** Narrow strips at the edge of a day, and beside them the rest of it, where free time can still be clicked. */
export function LongEvents({ laneCount, strips, children }: LongEventsProps) {
  const width = `min(${laneCount * LANE_REM}rem, 40%)`
  return (
    <>
      <div className="pointer-events-none absolute inset-y-0 left-0" style={{ width }}>
        {strips.map(({ event, topPercent, heightPercent, leftPercent, widthPercent }) => (
          <div
            key={calendarEventKey(event)}
            className="pointer-events-auto absolute pl-px"
            style={{
              top: `${topPercent}%`,
              height: `${heightPercent}%`,
              left: `${leftPercent}%`,
              width: `${widthPercent}%`,
            }}
          >
            <CalendarEventPopover event={event}>
              {(button) => (
                <CardButton
                  {...button}
                  title={getEventTitle(event)}
                  className={cn(
                    'ph-no-capture flex size-full items-start justify-center overflow-clip rounded-sm border text-xs',
                    SOURCE_LOOK[APPOINTMENT_SOURCE.GOOGLE].surface,
                  )}
                >
                  {/* Below the names of the days, wherever the day is scrolled to. */}
                  <span className="sticky top-28 max-h-full truncate py-1 leading-3.5 [writing-mode:vertical-rl]">
                    {getEventTitle(event)}
                  </span>
                  <span className="sr-only">{t(SOURCE_LOOK[APPOINTMENT_SOURCE.GOOGLE].itemText)}</span>
                </CardButton>
              )}
            </CalendarEventPopover>
          </div>
        ))}
      </div>
      <div className="pointer-events-none absolute inset-y-0 right-0" style={{ left: width }}>
        {children}
      </div>
    </>
  )
}
