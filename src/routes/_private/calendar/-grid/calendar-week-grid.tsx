import { isSameDay } from 'date-fns'
import { useLayoutEffect, useRef } from 'react'
import { useToday } from '@/hooks/use-now'
import { weekDays } from '@/i18n/weeks'
import type { CalendarEvent } from '@/services/google-calendar'
import type { Visit } from '@/services/visits'
import { AllDayRow } from './all-day-row'
import { DayColumn } from './day-column'
import { DayHeader } from './day-header'
import { HOURS_PER_DAY } from './day-minutes'
import { AtEachHour, DayCell, formatHour, GridBody, GridFrame, GridRow, HOUR_LINES } from './grid-frame'
import type { SlotSelection } from './slot-selection'

/** Eight, with the whole of its label. */
const INITIAL_SCROLL_HOUR = 7.8

type CalendarWeekGridProps = {
  /** A day of the shown week; on narrow screens the shown day. */
  currentDate: Date
  weekStartsOn: 0 | 1
  visits: readonly Visit[]
  events: readonly CalendarEvent[]
  slotSelection: SlotSelection
}

export function CalendarWeekGrid({
  currentDate,
  weekStartsOn,
  visits,
  events,
  slotSelection,
}: CalendarWeekGridProps) {
  const scroller = useRef<HTMLDivElement>(null)
  const today = useToday()
  const days = weekDays(currentDate, weekStartsOn)

  // Once: whoever moves to another week stays at the same hours.
  useLayoutEffect(() => {
    const area = scroller.current
    const hours = area?.lastElementChild
    if (hours) area.scrollTop = (hours.clientHeight * INITIAL_SCROLL_HOUR) / HOURS_PER_DAY
  }, [])

  return (
    <GridFrame
      scrollerRef={scroller}
      header={
        <>
          <GridRow>
            {days.map((day) => (
              <DayCell key={day.getDay()} isHiddenOnMobile={!isSameDay(day, currentDate)}>
                <DayHeader day={day} isToday={isSameDay(day, today)} />
              </DayCell>
            ))}
          </GridRow>
          <AllDayRow currentDate={currentDate} days={days} events={events} />
        </>
      }
    >
      <GridBody gutter={<AtEachHour>{formatHour}</AtEachHour>}>
        {days.map((day) => (
          <DayCell key={day.getDay()} isHiddenOnMobile={!isSameDay(day, currentDate)} className={HOUR_LINES}>
            <DayColumn
              day={day}
              isToday={isSameDay(day, today)}
              isOver={day < today}
              visits={visits}
              events={events}
              selection={slotSelection}
            />
          </DayCell>
        ))}
      </GridBody>
    </GridFrame>
  )
}
