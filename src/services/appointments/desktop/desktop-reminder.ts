import { hasRecord, nameOfScheduledVisit, type UpcomingAppointments } from '@/services/visits/records'
import type { StartableVisit } from '@desktop/bridge-records'
import { toReminder } from '../reminders/reminder-entry'

/** What the shell has to remind of. */
export const toDesktopReminders = ({ appointments }: UpcomingAppointments) =>
  appointments.flatMap((appointment) => toReminder(appointment) ?? [])

/** What a call that the shell notices may be about. */
export const toStartableVisits = ({ appointments }: UpcomingAppointments): StartableVisit[] =>
  appointments.flatMap((appointment) => {
    if (appointment.source !== 'visit' || hasRecord(appointment.visit)) return []
    const { id, startDate } = appointment.visit
    return [{ id, startDate, name: nameOfScheduledVisit(appointment) }]
  })
