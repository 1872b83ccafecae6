import type { World } from '../world/world.ts'

export type StoredCalendarConnection = {
  /** The user whose connection it is. */
  id: number
  status: 'not_connected' | 'connected' | 'needs_reconnect' | 'revoked'
  provider_account_email: string | null
  connected_at: string | null
  has_calendar_list_scope: boolean
  has_people_scope: boolean
  calendar_unreachable: boolean
  calendars: { id: string; summary: string; is_primary: boolean; is_synced: boolean; is_enabled: boolean }[]
}

export type StoredCalendarEvent = {
  id: string
  /** Hidden: whose calendar it stands in. */
  user_id: number
  series_id: string | null
  calendar_id: string
  title: string
  start_at: string
  end_at: string
  is_all_day: boolean
  meet_url: string | null
  attendees: {
    display_name: string | null
    email: string
    response_status: 'accepted' | 'declined' | 'tentative' | 'needs_action'
  }[]
}

/** "Not a session": this event, or every repeat of its series. */
export type StoredDismissal = {
  id: string
  user_id: number
  calendar_id: string
  event_id: string
  series_id: string | null
}

const LONG_EVENT_MS = 4 * 3_600_000

/** Somebody may come at its time: it is neither a day nor working hours, "Clinic" or "Out of office". */
export const isAppointmentEvent = ({ is_all_day, start_at, end_at }: StoredCalendarEvent) =>
  !is_all_day && Date.parse(end_at) - Date.parse(start_at) < LONG_EVENT_MS

export function calendarConnectionOf(world: World, userId: number): StoredCalendarConnection {
  const connections = world.collection('calendar_connections')
  return (
    connections.get(userId) ?? {
      id: userId,
      status: 'not_connected',
      provider_account_email: null,
      connected_at: null,
      has_calendar_list_scope: false,
      has_people_scope: false,
      calendar_unreachable: false,
      calendars: [],
    }
  )
}

/** Whether a visit belongs to the event. Visits in the trash let go of theirs. */
export function isEventLinked(world: World, eventId: string, exceptVisitId?: number): boolean {
  const visit = world
    .collection('visits')
    .find((it) => it.external_event_id === eventId && !it.trashed_at && it.id !== exceptVisitId)
  return visit !== undefined
}

/** The events that a user's screens show: of synced calendars, by start, without those dismissed or linked. */
export function shownEvents(world: World, userId: number): StoredCalendarEvent[] {
  const { status, calendars } = calendarConnectionOf(world, userId)
  if (status !== 'connected') return []
  const synced = new Set(calendars.filter((calendar) => calendar.is_synced).map((calendar) => calendar.id))
  const dismissed = world.collection('calendar_dismissals').filter(({ user_id }) => user_id === userId)
  const isDismissed = (event: StoredCalendarEvent) =>
    dismissed.some(
      (it) => it.event_id === event.id || (it.series_id !== null && it.series_id === event.series_id),
    )
  return world
    .collection('calendar_events')
    .filter((event) => event.user_id === userId && synced.has(event.calendar_id) && !isDismissed(event))
    .filter((event) => !isEventLinked(world, event.id))
    .toSorted((a, b) => a.start_at.localeCompare(b.start_at))
}

/** The answer record, with the name of its calendar. */
export function toCalendarEvent(world: World, { user_id, ...event }: StoredCalendarEvent) {
  const { calendars } = calendarConnectionOf(world, user_id)
  const calendar = calendars.find(({ id }) => id === event.calendar_id)
  return { ...event, calendar_name: calendar?.summary ?? event.calendar_id }
}
