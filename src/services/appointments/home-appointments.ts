import { addDays, endOfDay, endOfWeek, max } from 'date-fns'
import { minutesUntil } from '@/i18n/dates'
import { isLongEvent, type CalendarEvent } from '@/services/google-calendar/records'
import { effectiveVisitStatus, type RecordedElsewhere } from '@/services/live-session/records'
import {
  isPausedVisitStatus,
  isRunningVisitStatus,
  isScheduledVisit,
  plannedEndOf,
  type Appointment,
  type Visit,
} from '@/services/visits/records'
import {
  APPOINTMENT_STATE,
  getAppointmentStart,
  type AppointmentState,
  type HomeAppointment,
} from './home-appointment'

const IMMINENT_MINUTES = 60
const UPCOMING_LIST_SIZE = 3

/** The visit that this page records, or opened last, and the one that is recorded elsewhere. */
type LiveSession = Parameters<typeof effectiveVisitStatus>[0] & {
  /** Undefined until it is known. */
  elsewhere: RecordedElsewhere | null | undefined
}

const STATE_ELSEWHERE = {
  window: APPOINTMENT_STATE.recordedByWindow,
  device: APPOINTMENT_STATE.recordedByDevice,
  stoppingDevice: APPOINTMENT_STATE.recordedByDevice,
}

/** Null for what is over. */
function stateByTime(startAt: string, endAt: string, now: Date): AppointmentState | null {
  const minutes = minutesUntil(new Date(startAt), now)
  if (minutes > IMMINENT_MINUTES) return APPOINTMENT_STATE.future
  if (minutes >= 0) return APPOINTMENT_STATE.imminent
  if (Date.parse(endAt) <= now.getTime()) return null
  return minutes < -IMMINENT_MINUTES ? APPOINTMENT_STATE.ongoing : APPOINTMENT_STATE.late
}

/** Nothing is called paused that another device may record. */
const mayBeRecorded = (visit: Visit, { visitId, elsewhere }: LiveSession) =>
  isRunningVisitStatus(visit.status) ||
  (isPausedVisitStatus(visit.status) && visit.id !== visitId && elsewhere === undefined)

function stateOfVisit(visit: Visit, now: Date, live: LiveSession): AppointmentState | null {
  if (mayBeRecorded(visit, live)) return APPOINTMENT_STATE.inProgress
  if (isPausedVisitStatus(visit.status)) return APPOINTMENT_STATE.paused
  return isScheduledVisit(visit) ? stateByTime(visit.startDate, plannedEndOf(visit), now) : null
}

const stateOfEvent = (event: CalendarEvent, now: Date) =>
  event.isAllDay ? null : stateByTime(event.startAt, event.endAt, now)

const startTimeOf = (appointment: HomeAppointment) => Date.parse(getAppointmentStart(appointment))

/** Everything that is not over, by its start; a visit stands before an event of the same time. */
export function mergeAppointments(
  visits: readonly Visit[],
  events: readonly CalendarEvent[],
  now: Date,
  live: LiveSession,
): HomeAppointment[] {
  const ofVisits = visits.flatMap((stored): HomeAppointment[] => {
    const visit = { ...stored, status: effectiveVisitStatus(live, stored) }
    const state =
      stored.id === live.elsewhere?.visitId
        ? STATE_ELSEWHERE[live.elsewhere.by]
        : stateOfVisit(visit, now, live)
    return state ? [{ kind: 'visit', state, visit }] : []
  })
  const ofEvents = events.flatMap((event): HomeAppointment[] => {
    const state = stateOfEvent(event, now)
    return state ? [{ kind: 'event', state, event }] : []
  })
  return [...ofVisits, ...ofEvents].toSorted((a, b) => startTimeOf(a) - startTimeOf(b))
}

interface ClinicianDay {
  appointments: readonly Appointment[]
  /** Being recorded, here or elsewhere: it may have begun too long ago to be listed. */
  activeVisit: Visit | null
  now: Date
  live: LiveSession
  weekStartsOn: 0 | 1
}

/** The week, and on its last evening tomorrow, too. */
export const endOfUpcoming = (now: Date, weekStartsOn: 0 | 1) =>
  max([endOfWeek(now, { weekStartsOn }), endOfDay(addDays(now, 1))])

const isAroundOthers = (appointment: HomeAppointment) =>
  appointment.kind === 'event' && isLongEvent(appointment.event)

/** Neither working hours nor what began more than an hour ago hide the next patient. */
const isNextOnlyAlone = (appointment: HomeAppointment) =>
  isAroundOthers(appointment) || appointment.state === APPOINTMENT_STATE.ongoing

/** What comes next today, and what follows. */
export function splitNextAndUpcoming({ appointments, activeVisit, now, live, weekStartsOn }: ClinicianDay) {
  const listed = appointments.flatMap((it) => (it.source === 'visit' ? [it.visit] : []))
  const events = appointments.flatMap((it) => (it.source === 'calendar' ? [it] : []))
  const isMissing = activeVisit !== null && listed.every(({ id }) => id !== activeVisit.id)
  const end = endOfUpcoming(now, weekStartsOn).getTime()
  const coming = mergeAppointments(isMissing ? [...listed, activeVisit] : listed, events, now, live).filter(
    (appointment) => startTimeOf(appointment) <= end,
  )
  const ofToday = coming.filter((appointment) => startTimeOf(appointment) <= endOfDay(now).getTime())
  const next = ofToday.find((appointment) => !isNextOnlyAlone(appointment)) ?? ofToday[0] ?? null
  const others = coming.filter((appointment) => appointment !== next)
  const listedFirst = others.toSorted((a, b) => Number(isAroundOthers(a)) - Number(isAroundOthers(b)))
  const upcoming = listedFirst.slice(0, UPCOMING_LIST_SIZE)
  return { next, upcoming: others.filter((appointment) => upcoming.includes(appointment)) }
}
