import { env } from '@/config/environment/env'
import { calendarEventKey, calendarEventToVisitDraft } from '@/services/google-calendar'
import type { PreSessionReminder } from '@/services/notifications'
import { isScheduledVisit, nameOfScheduledVisit, type Appointment } from '@/services/visits/records'
import { calendarPushReference, visitPushReference } from './push-reference'

/** An appointment that the clinician may have to be reminded of. */
export interface ReminderEntry {
  key: string
  pushReference: string | null
  startDate: string
  reminder: PreSessionReminder
}

/** Nobody is reminded of what has begun, or lasts all day. */
export async function toReminderEntry(appointment: Appointment): Promise<ReminderEntry | null> {
  if (appointment.source === 'visit') {
    const { id, startDate } = appointment.visit
    if (!isScheduledVisit(appointment.visit)) return null
    const reminder = {
      source: 'visit',
      visitId: id,
      name: nameOfScheduledVisit(appointment),
      startDate,
    } as const
    return { key: `visit:${id}`, pushReference: visitPushReference(id), startDate, reminder }
  }
  if (!env.GOOGLE_CALENDAR_ENABLED || appointment.isAllDay) return null
  return {
    key: `calendar:${calendarEventKey(appointment)}`,
    pushReference: await calendarPushReference(appointment.calendarId, appointment.id).catch(() => null),
    startDate: appointment.startAt,
    reminder: { source: 'calendar', event: calendarEventToVisitDraft(appointment, new Date()) },
  }
}

/** What begins within the lead time. */
export const dueReminders = (entries: readonly ReminderEntry[], now: number, leadMinutes: number) =>
  entries.filter(({ startDate }) => {
    const waitMs = Date.parse(startDate) - now
    return waitMs > 0 && waitMs <= leadMinutes * 60_000
  })
