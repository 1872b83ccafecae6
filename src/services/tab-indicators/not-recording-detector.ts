import { addMinutes } from 'date-fns'
import { useEffect, useEffectEvent, useRef } from 'react'
import { env } from '@/config/environment/env'
import { calendarEventKey, isAppointmentEvent, type CalendarEvent } from '@/services/google-calendar'
import {
  APPOINTMENT_GRACE_MINUTES,
  isLiveVisitStatus,
  isScheduledVisit,
  UPCOMING_APPOINTMENT_SOURCE,
  useActiveVisit,
  useStartableAppointments,
  type Visit,
} from '@/services/visits'
import { clearTabSignal, raiseTabSignal, TAB_SIGNAL } from './tab-signals'

const CHECK_EVERY_MS = 15_000
const OPEN_VISIT_MINUTES = 60
const WINDOW_HOURS = 1

interface AppointmentWindow {
  key: string
  startMs: number
  endMs: number
}

type Expected =
  | {
      source: typeof UPCOMING_APPOINTMENT_SOURCE.Visit
      endAt: string | null
      visit: Pick<Visit, 'id' | 'status' | 'startDate' | 'transcriptionPipeline'>
    }
  | ({ source: typeof UPCOMING_APPOINTMENT_SOURCE.Calendar } & Pick<
      CalendarEvent,
      'id' | 'calendarId' | 'startAt' | 'endAt' | 'isAllDay'
    >)

/** When a session is expected to be recorded; null for what nobody starts. */
export function appointmentWindow(appointment: Expected): AppointmentWindow | null {
  if (appointment.source === UPCOMING_APPOINTMENT_SOURCE.Visit) {
    const { visit, endAt } = appointment
    if (!isScheduledVisit(visit)) return null
    const startMs = Date.parse(visit.startDate)
    const endMs = endAt ? Date.parse(endAt) : addMinutes(startMs, OPEN_VISIT_MINUTES).getTime()
    return { key: `visit:${visit.id}`, startMs, endMs }
  }
  if (!env.GOOGLE_CALENDAR_ENABLED || !isAppointmentEvent(appointment)) return null
  return {
    key: `calendar:${calendarEventKey(appointment)}`,
    startMs: Date.parse(appointment.startAt),
    endMs: Date.parse(appointment.endAt),
  }
}

/** Says in a hidden tab that an appointment has begun and nothing is recorded; once for each appointment. */
export function useNotRecordingDetector() {
  const announced = useRef(new Set<string>())
  const { data: activeVisit } = useActiveVisit()
  const { data: startable } = useStartableAppointments(APPOINTMENT_GRACE_MINUTES, WINDOW_HOURS)
  const hasActiveVisit = activeVisit != null && isLiveVisitStatus(activeVisit.status)

  const check = useEffectEvent(() => {
    if (hasActiveVisit) return clearTabSignal(TAB_SIGNAL.notRecording)
    const now = Date.now()
    for (const appointment of startable?.appointments ?? []) {
      const window = appointmentWindow(appointment)
      if (!window || announced.current.has(window.key) || now < window.startMs || now >= window.endMs)
        continue
      announced.current.add(window.key)
      raiseTabSignal(TAB_SIGNAL.notRecording)
    }
    return undefined
  })
  useEffect(() => {
    check()
    const timer = setInterval(() => check(), CHECK_EVERY_MS)
    return () => clearInterval(timer)
  }, [])
  useEffect(() => {
    if (hasActiveVisit) clearTabSignal(TAB_SIGNAL.notRecording)
  }, [hasActiveVisit])
}
