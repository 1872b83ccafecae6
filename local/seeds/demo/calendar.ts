import type { StoredCalendarEvent } from '../../core/practice/calendar.ts'
import type { World } from '../../core/world/world.ts'
import type { PracticePart } from '../practice.ts'
import { dayAt, dayOf, minutesFromNow } from '../times.ts'
import { calendarConnections, CLINIC_CALENDAR, OWN_CALENDAR } from './calendar-connections.ts'
import { CONFERENCE, DANIEL, guestProfiles, NEWCOMER, PRIYA, ROSA, SAMUEL } from './guests.ts'

const WEEK_MINUTES = 10_080
const QUIET_HOUR_TITLES = ['Lab results', 'Calls to patients', 'Prescriptions', 'Team lunch', 'Letters']

type Event = Pick<StoredCalendarEvent, 'id' | 'title' | 'start_at' | 'end_at'> & Partial<StoredCalendarEvent>

/** The owner's Google calendars: whatever day it is, there is something on every page of them. */
export const calendar: PracticePart = ({ world, isClinic }) => {
  if (!isClinic) return
  calendarConnections(world)
  guestProfiles(world)
  today(world)
  comingDays(world)
  ordinaryWeeks(world)
  eventsOfVisits(world)
}

function add(world: World, event: Event): void {
  world.collection('calendar_events').put({
    user_id: 1,
    series_id: null,
    calendar_id: OWN_CALENDAR,
    is_all_day: false,
    meet_url: null,
    attendees: [],
    ...event,
  })
}

function today(world: World): void {
  add(world, {
    id: 'event-telehealth',
    title: 'Telehealth with Rosa Delgado',
    start_at: minutesFromNow(world, -5),
    end_at: minutesFromNow(world, 25),
    meet_url: 'https://meet.example/rosa-delgado',
    attendees: [ROSA],
  })
  for (const week of [-2, -1, 0, 1, 2])
    add(world, {
      id: `event-conference-${week + 3}`,
      series_id: 'series-conference',
      title: 'Case conference',
      start_at: minutesFromNow(world, week * WEEK_MINUTES + 120),
      end_at: minutesFromNow(world, week * WEEK_MINUTES + 165),
      attendees: [CONFERENCE, PRIYA, SAMUEL],
    })
}

function comingDays(world: World): void {
  const at = (days: number, from: string, to: string) => ({
    start_at: dayAt(world, days, from),
    end_at: dayAt(world, days, to),
  })
  // Only the day counts for these, so it stands there as it is, whatever the time zone.
  const allDay = (from: number, days: number) => ({
    is_all_day: true,
    start_at: `${dayOf(world, from)}T00:00:00.000Z`,
    end_at: `${dayOf(world, from + days)}T00:00:00.000Z`,
  })
  const supervision = { title: 'Supervision with Daniel', attendees: [DANIEL] }
  add(world, { id: 'event-overlap-1', ...supervision, ...at(1, '09:00', '10:00') })
  add(world, { id: 'event-overlap-2', title: '', ...at(1, '09:30', '10:15') })
  add(world, { id: 'event-closed', title: 'Clinic closed', calendar_id: CLINIC_CALENDAR, ...allDay(2, 1) })
  add(world, { id: 'event-course', title: 'Ultrasound course', ...allDay(7, 3) })
}

/** So that any week within four has some; today has enough, whose events would fold into one. */
function ordinaryWeeks(world: World): void {
  for (let days = -28; days <= 28; days += 2) {
    if (days === 0) continue
    const start_at = dayAt(world, days, '13:00')
    const title = QUIET_HOUR_TITLES[new Date(start_at).getDay() - 1]
    if (title)
      add(world, { id: `event-day-${days + 28}`, title, start_at, end_at: dayAt(world, days, '13:30') })
  }
}

/** One visit is linked to its event; about the time of another one, three events begin. */
function eventsOfVisits(world: World): void {
  const visits = world.collection('visits')
  const linked = visits.get(123)
  if (linked) {
    const title = linked.name ?? 'Blood pressure follow-up'
    add(world, { id: 'event-linked', title, ...halfHour(linked.start_date, 0) })
    linked.external_calendar_id = OWN_CALENDAR
    linked.external_event_id = 'event-linked'
  }
  const unlinked = visits.get(124)
  if (!unlinked) return
  const near = (minutes: number) => halfHour(unlinked.start_date, minutes)
  add(world, { id: 'event-new-patient', title: 'New patient call', attendees: [NEWCOMER], ...near(0) })
  add(world, { id: 'event-suggested-2', title: 'Blood pressure clinic', ...near(-15) })
  add(world, { id: 'event-suggested-3', title: 'Phone hour', ...near(20) })
}

function halfHour(start: string, minutesLater: number) {
  const at = (minutes: number) => new Date(Date.parse(start) + minutes * 60_000).toISOString()
  return { start_at: at(minutesLater), end_at: at(minutesLater + 30) }
}
