import { addDays, addMinutes, endOfDay } from 'date-fns'
import { calendarEventKey, calendarEventToVisitDraft, isLongEvent } from '@/services/google-calendar'
import { isScheduledVisit, nameOfScheduledVisit, plannedEndOf, type Appointment } from '@/services/visits'
import type { SessionOccasion } from '@desktop/bridge-records'

/** A session that the widget can start. */
export interface AgendaSession {
  id: string
  name: string | null
  startAt: Date
  endAt: Date
  startAction: SessionOccasion
}

/** Null for what cannot be started: an event without a time, and a visit that was started already or uploaded. */
export function toAgendaSession(appointment: Appointment, now: Date): AgendaSession | null {
  const startAt = new Date(appointment.startAt)
  if (appointment.source === 'calendar') {
    if (appointment.isAllDay) return null
    const event = calendarEventToVisitDraft(appointment, now)
    return {
      id: `calendar:${calendarEventKey(appointment)}`,
      name: event.name,
      startAt,
      endAt: addMinutes(startAt, event.duration),
      startAction: { event },
    }
  }
  const { visit } = appointment
  if (!isScheduledVisit(visit)) return null
  return {
    id: `visit:${visit.id}`,
    name: nameOfScheduledVisit(appointment),
    startAt,
    endAt: new Date(plannedEndOf(visit)),
    startAction: { visitId: visit.id },
  }
}

const isAroundOthers = (appointment: Appointment) =>
  appointment.source === 'calendar' && isLongEvent(appointment)

/** What is left of today, in the backend's order, and the first session of tomorrow. Working hours come last. */
export function splitAgenda(appointments: readonly Appointment[], now: Date) {
  const sessionsFirst = appointments.toSorted((a, b) => Number(isAroundOthers(a)) - Number(isAroundOthers(b)))
  const sessions = sessionsFirst.flatMap((appointment) => toAgendaSession(appointment, now) ?? [])
  const [today, tomorrow] = [endOfDay(now), endOfDay(addDays(now, 1))]
  return {
    sessions: sessions.filter(({ startAt, endAt }) => endAt > now && startAt <= today),
    tomorrowSession: sessions.find(({ startAt }) => startAt > today && startAt <= tomorrow) ?? null,
  }
}

export const hasMeetingAddress = ({ startAction }: AgendaSession) =>
  'event' in startAction && startAction.event.meetUrl !== null
