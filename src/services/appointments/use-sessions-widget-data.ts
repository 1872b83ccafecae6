import { differenceInHours } from 'date-fns'
import {
  CALENDAR_CONNECTION_STATUS,
  collectAttendeeEmails,
  needsCalendarReconnect,
  useCachedCalendarConnection,
  useGuestProfiles,
} from '@/services/google-calendar'
import {
  isListening,
  useIsRecorderKnown,
  useLiveVisitStore,
  useRecordedElsewhere,
} from '@/services/live-session'
import { useWeekStartsOn } from '@/services/users'
import {
  APPOINTMENT_GRACE_MINUTES,
  isLiveVisitStatus,
  useActiveVisit,
  useStartableAppointments,
  useVisit,
  VISIT_STATUS,
} from '@/services/visits'
import { endOfUpcoming, splitNextAndUpcoming } from './home-appointments'

/** `reconnect`: Google has to be asked for access again. `unreachable`: it did not answer this time. */
export type CalendarProblem = 'reconnect' | 'unreachable'

const hoursUntil = (end: Date, now: Date) =>
  Math.max(1, differenceInHours(end, now, { roundingMethod: 'ceil' }))

/** The visit that is recorded here, else the one that the backend reports. */
function useActiveVisitDetail() {
  const liveVisitId = useLiveVisitStore((live) => (isLiveVisitStatus(live.visitStatus) ? live.visitId : null))
  const { data: activeVisitId = null } = useActiveVisit({ select: (active) => active?.id ?? null })
  const id = liveVisitId ?? activeVisitId
  const { data: visit = null } = useVisit(id ?? 0, { enabled: id !== null })
  return id === null ? null : visit
}

/** The clinician's day, as it stands at `now`. */
export function useSessionsWidgetData(now: Date) {
  const weekStartsOn = useWeekStartsOn()
  const connection = useCachedCalendarConnection()
  const end = endOfUpcoming(now, weekStartsOn)
  const request = useStartableAppointments(APPOINTMENT_GRACE_MINUTES, hoursUntil(end, now), {
    // What was read before says nothing of the days that are shown now: they would look free.
    owner: end.getTime(),
  })
  const visitId = useLiveVisitStore((live) => live.visitId)
  // Paused by a lost connection, it still has the microphone on.
  const visitStatus = useLiveVisitStore((live) =>
    isListening(live) ? VISIT_STATUS.InProgress : live.visitStatus,
  )
  const activeVisit = useActiveVisitDetail()
  const isRecorderKnown = useIsRecorderKnown(activeVisit?.id)
  const elsewhere = useRecordedElsewhere() ?? (isRecorderKnown ? null : undefined)
  const appointments = request.data?.appointments ?? []
  const events = appointments.filter((appointment) => appointment.source === 'calendar')
  const { profiles } = useGuestProfiles(collectAttendeeEmails(events))
  const calendarNotice: CalendarProblem | null =
    connection.data && needsCalendarReconnect(connection.data)
      ? 'reconnect'
      : request.data?.calendarUnreachable
        ? 'unreachable'
        : null
  return {
    ...splitNextAndUpcoming({
      appointments,
      activeVisit,
      now,
      live: { visitId, visitStatus, elsewhere },
      weekStartsOn,
    }),
    profiles,
    calendarNotice,
    isCalendarDisconnected: connection.data?.status === CALENDAR_CONNECTION_STATUS.notConnected,
    isError: request.isError,
    isLoadingError: request.isLoadingError,
    isLoading: request.isPending || connection.isLoading,
    isRetrying: request.isFetching,
    retry: () => void request.refetch(),
  }
}
