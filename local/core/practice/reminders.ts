import { createHash } from 'node:crypto'
import { isAppointmentEvent, shownEvents } from './calendar.ts'
import { newSecret } from '../people/sessions.ts'
import type { World } from '../world/world.ts'

export type Appointment = {
  /** How the client names it: `visit-12`, or `calendar-` and a hash. */
  reference: string
  eventId?: string
  start_at: string
}

export type StoredReminder = {
  /** User and appointment: `1 visit-12`. */
  id: string
  /** In the address that dismisses it. */
  secret: string
  /** The start that the user was reminded of: a moved appointment reminds again. */
  sent_for: string | null
  is_dismissed: boolean
}

/** What a user could be reminded of: pending visits and events that start within the time. */
export function appointmentsOf(world: World, userId: number, from = 0, to = Infinity): Appointment[] {
  const startsThen = (start: string) => Date.parse(start) > from && Date.parse(start) <= to
  const visits = world
    .collection('visits')
    .filter((visit) => visit.user_id === userId && visit.status === 'pending' && !visit.trashed_at)
    .filter(({ start_date }) => startsThen(start_date))
    .map(({ id, start_date }) => ({ reference: `visit-${id}`, start_at: start_date }))
  const events = shownEvents(world, userId)
    .filter((event) => isAppointmentEvent(event) && startsThen(event.start_at))
    .map(({ id, calendar_id, start_at }) => ({
      reference: `calendar-${createHash('sha256').update(`${calendar_id}\0${id}`).digest('hex')}`,
      eventId: id,
      start_at,
    }))
  return [...visits, ...events]
}

export function reminderOf(world: World, userId: number, reference: string): StoredReminder {
  const reminders = world.collection('reminders')
  const id = `${userId} ${reference}`
  return reminders.get(id) ?? reminders.put({ id, secret: newSecret(), sent_for: null, is_dismissed: false })
}

/** What the service worker of a browser gets. It stands on a locked screen, too: no title, for that may name the patient. */
export function reminderPayload(world: World, userId: number, { reference, start_at }: Appointment) {
  const { secret } = reminderOf(world, userId, reference)
  const minutes = Math.max(1, Math.round((Date.parse(start_at) - world.clock.now()) / 60_000))
  return {
    title: `Your session starts in ${minutes} ${minutes === 1 ? 'minute' : 'minutes'}`,
    body: 'Open Halvend to start it.',
    openUrl: `${world.webOrigin}/?pre_session=${reference}`,
    tag: `pre-session-${reference}`,
    dismissUrl: `/api/push/appointments/${secret}/dismissal`,
  }
}
