import { env } from '@/config/environment/env'
import { calendarEventKey, calendarEventToVisitDraft } from '@/services/google-calendar'
import {
  hasRecord,
  isScheduledVisit,
  nameOfScheduledVisit,
  type Appointment,
  type UpcomingAppointments,
} from '@/services/visits/records'
import type { ReminderAppointment, StartableVisit } from '@desktop/bridge-records'

/** What the shell has to remind of: nothing that has begun, or lasts all day. */
export const toDesktopReminders = ({ appointments }: UpcomingAppointments) =>
  appointments.filter(isDesktopReminderCandidate).map(toDesktopReminder)

const isDesktopReminderCandidate = (appointment: Appointment) =>
  appointment.source === 'visit'
    ? isScheduledVisit(appointment.visit)
    : env.GOOGLE_CALENDAR_ENABLED && !appointment.isAllDay

function toDesktopReminder(appointment: Appointment): ReminderAppointment {
  if (appointment.source === 'calendar') {
    const event = calendarEventToVisitDraft(appointment, new Date())
    return { id: calendarEventKey(appointment), source: 'calendar', ...event }
  }
  const { id: visitId, startDate, duration } = appointment.visit
  const name = nameOfScheduledVisit(appointment)
  return { id: appointment.id, source: 'visit', visitId, startDate, duration, name, meetUrl: null }
}

/** What a call that the shell notices may be about. */
export const toStartableVisits = ({ appointments }: UpcomingAppointments): StartableVisit[] =>
  appointments.flatMap((appointment) => {
    if (appointment.source !== 'visit' || hasRecord(appointment.visit)) return []
    const { id, startDate } = appointment.visit
    return [{ id, startDate, name: nameOfScheduledVisit(appointment) }]
  })
