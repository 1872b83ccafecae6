import type { CalendarEvent } from '@/services/google-calendar/records'
import { endOfVisit, type Visit } from '@/services/visits/records'

export const APPOINTMENT_STATE = {
  inProgress: 'in_progress',
  recordedByWindow: 'recorded_by_window',
  recordedByDevice: 'recorded_by_device',
  paused: 'paused',
  /** Began within the last hour. */
  late: 'late',
  /** Began before that, and has not ended. */
  ongoing: 'ongoing',
  /** Begins within the hour. */
  imminent: 'imminent',
  future: 'future',
} as const
export type AppointmentState = (typeof APPOINTMENT_STATE)[keyof typeof APPOINTMENT_STATE]

/** A visit of the clinician, or an event of their Google calendar that can become one, as it stands now. */
export type HomeAppointment = { state: AppointmentState } & (
  | { kind: 'visit'; visit: Visit }
  | { kind: 'event'; event: CalendarEvent }
)

export const appointmentKey = (appointment: HomeAppointment) =>
  appointment.kind === 'visit'
    ? `visit-${appointment.visit.id}`
    : `event-${appointment.event.calendarId}-${appointment.event.id}`

export const getAppointmentStart = (appointment: HomeAppointment) =>
  appointment.kind === 'visit' ? appointment.visit.startDate : appointment.event.startAt

export const getAppointmentEnd = (appointment: HomeAppointment) =>
  appointment.kind === 'visit' ? endOfVisit(appointment.visit) : appointment.event.endAt

/** Happening now, or it should be. */
export const isAppointmentLive = ({ state }: HomeAppointment) =>
  state === APPOINTMENT_STATE.inProgress ||
  state === APPOINTMENT_STATE.recordedByWindow ||
  state === APPOINTMENT_STATE.recordedByDevice ||
  state === APPOINTMENT_STATE.late

const DAY_DONE_HOUR = 17

/** From then on an empty rest of the day is the end of its work. */
export const isDayDone = (now: Date) => now.getHours() >= DAY_DONE_HOUR
