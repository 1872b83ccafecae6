import { env } from '@/config/environment/env'
import { calendarEventKey, calendarEventToVisitDraft, isAppointmentEvent } from '@/services/google-calendar'
import { isScheduledVisit, type Appointment } from '@/services/visits/records'
import type { PreSessionReminder, ReminderAppointment } from '@desktop/bridge-records'
import { calendarPushReference, visitPushReference } from './push-reference'

/** An appointment that the clinician may have to be reminded of. */
export interface ReminderEntry {
  /** Changes when the appointment is moved: then its new time is reminded of, too. */
  key: string
  pushReference: string | null
  startDate: string
  reminder: PreSessionReminder
}

/** Null for what has begun, lasts all day or goes on around others: nobody is reminded of that. */
export function toReminder(appointment: Appointment): ReminderAppointment | null {
  if (appointment.source === 'calendar') {
    if (!env.GOOGLE_CALENDAR_ENABLED || !isAppointmentEvent(appointment)) return null
    const event = calendarEventToVisitDraft(appointment, new Date())
    return { id: calendarEventKey(appointment), source: 'calendar', ...event }
  }
  if (!isScheduledVisit(appointment.visit)) return null
  const { id: visitId, startDate, duration } = appointment.visit
  // Never its patient: a reminder comes by itself, and a call may be showing this screen to others.
  const name = appointment.title
  return { id: appointment.id, source: 'visit', visitId, startDate, duration, name, meetUrl: null }
}

export async function toReminderEntry(appointment: Appointment): Promise<ReminderEntry | null> {
  const reminder = toReminder(appointment)
  if (!reminder) return null
  const { id, source, startDate } = reminder
  const key = `${source}:${id}@${Date.parse(startDate)}`
  return { key, pushReference: await pushReferenceOf(reminder), startDate, reminder }
}

const pushReferenceOf = (reminder: PreSessionReminder) =>
  reminder.source === 'visit'
    ? visitPushReference(reminder.visitId)
    : calendarPushReference(reminder.externalCalendarId, reminder.externalEventId).catch(() => null)

/** What begins within the lead time. */
export const dueReminders = (entries: readonly ReminderEntry[], now: number, leadMinutes: number) =>
  entries.filter(({ startDate }) => {
    const waitMs = Date.parse(startDate) - now
    return waitMs > 0 && waitMs <= leadMinutes * 60_000
  })
