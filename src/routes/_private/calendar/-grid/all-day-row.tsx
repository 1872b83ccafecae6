import { isSameDay } from 'date-fns'
import { cn } from 'tailwind-variants'
import { CardButton } from '@/components/kit/actions/card-button'
import { APPOINTMENT_SOURCE, CalendarSourceBar, SOURCE_LOOK } from '@/components/schedule/calendar-source'
import { t } from '@/i18n'
import { allDayEventsOn, calendarEventKey, type CalendarEvent } from '@/services/google-calendar'
import { CalendarEventPopover } from '../-popovers/calendar-event-popover'
import { getEventTitle } from './describe-member'
import { DayCell, GridRow } from './grid-frame'

type AllDayRowProps = { currentDate: Date; days: readonly Date[]; events: readonly CalendarEvent[] }

export function AllDayRow({ currentDate, days, events }: AllDayRowProps) {
  if (!events.some(({ isAllDay }) => isAllDay)) return null
  return (
    <GridRow gutter={t('visits.calendar.event.allDay')}>
      {days.map((day) => (
        <DayCell
          key={day.getDay()}
          isHiddenOnMobile={!isSameDay(day, currentDate)}
          className="grid content-start gap-0.5 p-px pb-1"
        >
          {allDayEventsOn(events, day).map((event) => (
            <CalendarEventPopover key={calendarEventKey(event)} event={event}>
              {(button) => (
                <CardButton
                  {...button}
                  title={getEventTitle(event)}
                  className={cn(
                    'ph-no-capture relative min-w-0 truncate rounded-sm border py-0.5 pr-1 pl-3 text-xs font-medium',
                    SOURCE_LOOK[APPOINTMENT_SOURCE.GOOGLE].surface,
                  )}
                >
                  <CalendarSourceBar source={APPOINTMENT_SOURCE.GOOGLE} />
                  {getEventTitle(event)}
                </CardButton>
              )}
            </CalendarEventPopover>
          ))}
        </DayCell>
      ))}
    </GridRow>
  )
}
