import { differenceInMinutes, set } from 'date-fns'
import { parseIsoDate } from '@/i18n/dates'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import { isDeclinedAttendee } from './attendees'
import { allDayEventsOn } from './events'
import type { CalendarEvent } from './records'

const ALL_DAY_SESSION_MINUTES = 30

/** What a session that is made from the event takes over from it. */
export const calendarEventToVisitDraft = (event: CalendarEvent, now: Date): CardCalendarEvent => ({
  externalCalendarId: event.calendarId,
  externalEventId: event.id,
  name: event.title || null,
  meetUrl: event.meetUrl,
  attendeeCount: event.attendees.filter((attendee) => !isDeclinedAttendee(attendee)).length,
  ...timeOf(event, now),
})

function timeOf(event: CalendarEvent, now: Date) {
  if (event.isAllDay)
    return { startDate: allDayStart(event, now).toISOString(), duration: ALL_DAY_SESSION_MINUTES }
  const minutes = differenceInMinutes(event.endAt, event.startAt)
  return {
    startDate: new Date(event.startAt).toISOString(),
    duration: minutes > 0 ? minutes : ALL_DAY_SESSION_MINUTES,
  }
}

/** An event without a time begins at this time of its day: today, if today belongs to it. */
function allDayStart(event: CalendarEvent, now: Date) {
  if (allDayEventsOn([event], now).length > 0) return now
  const day = parseIsoDate(event.startAt.slice(0, 10)) ?? now
  return set(now, { year: day.getFullYear(), month: day.getMonth(), date: day.getDate() })
}
