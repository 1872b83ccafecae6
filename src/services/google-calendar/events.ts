import { formatISO, isSameDay, startOfDay } from 'date-fns'
import { isAppointmentEvent, isLongEvent, type CalendarEvent } from './records'

const GOOGLE_CALENDAR_EVENT_URL = 'https://calendar.google.com/calendar/event'

type EventIdentity = Pick<CalendarEvent, 'id' | 'calendarId'>

export const calendarEventKey = ({ calendarId, id }: EventIdentity) => `${calendarId}:${id}`

/** One key for every repeat of a series. */
export const calendarEventSeriesKey = (event: EventIdentity & Pick<CalendarEvent, 'seriesId'>) =>
  event.seriesId ? `${event.calendarId}:series:${event.seriesId}` : calendarEventKey(event)

export const withoutDismissedEvents = (
  events: readonly CalendarEvent[],
  dismissedSeriesKeys: ReadonlySet<string>,
) => events.filter((event) => !dismissedSeriesKeys.has(calendarEventSeriesKey(event)))

/** On every day that they touch. */
export const longEventsOn = (events: readonly CalendarEvent[], day: Date) =>
  events.filter(
    (event) =>
      isLongEvent(event) &&
      startOfDay(event.startAt) <= startOfDay(day) &&
      new Date(event.endAt) > startOfDay(day),
  )

export const timedEventsOn = (events: readonly CalendarEvent[], day: Date) =>
  events
    .filter((event) => isAppointmentEvent(event) && isSameDay(event.startAt, day))
    .toSorted((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt))

/** All-day events name calendar days, whatever the time zone of their texts; the end day is not part. */
export function allDayEventsOn(events: readonly CalendarEvent[], day: Date) {
  const date = formatISO(day, { representation: 'date' })
  return events.filter(
    (event) => event.isAllDay && event.startAt.slice(0, 10) <= date && date < event.endAt.slice(0, 10),
  )
}

/** The event's page in Google Calendar; a primary calendar goes by its account's address there. */
export function googleCalendarEventLink({ calendarId, id }: EventIdentity, accountEmail?: string | null) {
  const calendar = calendarId === 'primary' ? (accountEmail ?? calendarId) : calendarId
  const bytes = new TextEncoder().encode(`${id} ${calendar}`)
  const eid = btoa(String.fromCharCode(...bytes)).replace(/=+$/, '')
  return `${GOOGLE_CALENDAR_EVENT_URL}?${new URLSearchParams({ eid })}`
}
