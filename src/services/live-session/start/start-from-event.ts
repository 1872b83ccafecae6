import { addMinutes } from 'date-fns'
import { toast } from 'sonner'
import { t } from '@/i18n'
import {
  clearReminderStartFailed,
  notifyReminderStartFailed,
  startFailedNotificationKey,
} from '@/services/notifications'
import {
  DEFAULT_SESSION_DURATION,
  PARTICIPANT_MODE,
  VISIT_TYPE,
  type NewVisitInput,
  type Visit,
} from '@/services/visits/records'
import type { Source } from '@desktop/analytics-source'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { isRecordedHere } from '../live-visit/recording-guards'
import { useStartNewVisit } from './new-visit'
import { isSessionStartPending, withSessionStartPending } from './session-start-pending'
import { useStartVisitSession, type StartSessionOptions } from './start-visit-session'

const GROUP_ATTENDEE_THRESHOLD = 3
const START_FROM_EVENT_TIMEOUT_MS = 10_000

export const buildVisitFromCalendarEvent = (event: CardCalendarEvent): NewVisitInput => ({
  name: event.name,
  patientId: null,
  visitType: event.meetUrl ? VISIT_TYPE.Telehealth : null,
  participantMode:
    event.attendeeCount >= GROUP_ATTENDEE_THRESHOLD ? PARTICIPANT_MODE.Group : PARTICIPANT_MODE.Individual,
  startDate: new Date(event.startDate).toISOString(),
  endDate: addMinutes(
    event.startDate,
    event.duration > 0 ? event.duration : DEFAULT_SESSION_DURATION,
  ).toISOString(),
  rememberDuration: false,
  externalCalendarId: event.externalCalendarId,
  externalEventId: event.externalEventId,
})

interface EventStartOptions {
  /** The clinician may be in the meeting already and not see this page. */
  notifyOnFailure?: boolean
  analyticsSource?: Source
}

type StartedVisit = Pick<Visit, 'id' | 'visitType'>

/** Made of events (by the keys of their notices), and still without a microphone. */
const silentVisits = new Map<string, StartedVisit>()

/** The open session page says what is wrong with the microphone, but the clinician may look at the meeting. */
function callBackUntilRecorded(event: CardCalendarEvent, visit: StartedVisit) {
  const key = startFailedNotificationKey(event)
  silentVisits.set(key, visit)
  notifyReminderStartFailed(event)
  const unsubscribe = useLiveVisitStore.subscribe(() => {
    if (!isRecordedHere(visit.id)) return
    unsubscribe()
    silentVisits.delete(key)
    clearReminderStartFailed(event)
  })
}

/** Makes a visit out of a calendar event and starts it. */
export function useStartSessionFromCalendarEvent() {
  const startNewVisit = useStartNewVisit()
  const startVisitSession = useStartVisitSession()

  async function startVisitOf(event: CardCalendarEvent, options: StartSessionOptions) {
    const key = startFailedNotificationKey(event)
    const silentVisit = silentVisits.get(key)
    silentVisits.delete(key)
    if (silentVisit) return (await startVisitSession(silentVisit, options)) ? silentVisit : null
    const { analyticsSource } = options
    return startNewVisit({ ...buildVisitFromCalendarEvent(event), analyticsSource }, options)
  }

  async function start(event: CardCalendarEvent, { notifyOnFailure, analyticsSource }: EventStartOptions) {
    const notice = notifyOnFailure ? startFailedNotice(event) : null
    notice?.arm()
    try {
      const visit = await startVisitOf(event, {
        analyticsSource,
        onAwaitingClinician: notice?.clear,
        onClinicianAnswered: notice?.arm,
      })
      if (!visit) notice?.show({ declined: true })
      else {
        notice?.clear()
        if (notice && !isRecordedHere(visit.id)) callBackUntilRecorded(event, visit)
      }
    } catch {
      notice?.show()
      toast.error(t('newVisit.errors.start'))
    }
  }

  return async (event: CardCalendarEvent, options: EventStartOptions = {}) => {
    if (!isSessionStartPending()) await withSessionStartPending(() => start(event, options))
    else if (options.notifyOnFailure) notifyReminderStartFailed(event)
  }
}

/** Also shown when a start takes too long. The time in which the clinician answers questions does not count. */
function startFailedNotice(event: CardCalendarEvent) {
  let timer: ReturnType<typeof setTimeout>
  const disarm = () => clearTimeout(timer)
  return {
    arm: () => {
      disarm()
      timer = setTimeout(() => notifyReminderStartFailed(event), START_FROM_EVENT_TIMEOUT_MS)
    },
    show: (options?: { declined: boolean }) => {
      disarm()
      notifyReminderStartFailed(event, options)
    },
    clear: () => {
      disarm()
      clearReminderStartFailed(event)
    },
  }
}
