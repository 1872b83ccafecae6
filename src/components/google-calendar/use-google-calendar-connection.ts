import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { useTimeLimit } from '@/hooks/use-time-limit'
import { t } from '@/i18n'
import { CONSENT_POLL_MS, CONSENT_WAIT_LIMIT_MS, openAuthorization } from '@/services/connectors'
import {
  CALENDAR_CONNECTION_STATE,
  CALENDAR_CONNECTION_STATUS,
  invalidateCalendarDerivedQueries,
  toCalendarConnectionState,
  useCalendarConnection,
  useDisconnectCalendar,
  useStartCalendarConnection,
  useUpdateSyncedCalendars,
  type CalendarConnection,
} from '@/services/google-calendar'
import { getClientType, IS_DESKTOP_APP } from '@/utils/client-environment'

type Status = CalendarConnection['status'] | null

/** A consent page that is open outside this one, and how things stood when it was opened. */
type Waiting = { authorizationUrl: string; fromStatus: Status }

/** The user's Google Calendar: whether it is connected, and everything that can be done about it. */
export function useGoogleCalendarConnection() {
  const [waiting, setWaiting] = useState<Waiting | null>(null)
  const [isDisconnectDialogOpen, setDisconnectDialogOpen] = useState(false)

  const {
    data: connection,
    isError: hasFailed,
    refetch,
  } = useCalendarConnection({ refetchInterval: waiting !== null && CONSENT_POLL_MS })
  const status: Status = connection?.status ?? null
  // Any change ends the waiting: Google may also have refused.
  if (waiting && status !== waiting.fromStatus) setWaiting(null)
  useTimeLimit(waiting !== null, CONSENT_WAIT_LIMIT_MS, () => setWaiting(null))
  useRefreshOnceConnected(status)

  const start = useStartCalendarConnection({
    onSuccess: ({ authorizationUrl }) => {
      openAuthorization(authorizationUrl)
      if (IS_DESKTOP_APP) setWaiting({ authorizationUrl, fromStatus: status })
    },
    onError: () => toast.error(t('settings.calendar.errors.connect')),
  })
  const disconnect = useDisconnectCalendar({
    onSuccess: () => {
      setDisconnectDialogOpen(false)
      toast.success(t('settings.calendar.disconnect.success'))
    },
    onError: () => toast.error(t('settings.calendar.errors.disconnect')),
  })
  const choose = useUpdateSyncedCalendars({
    onError: () => toast.error(t('settings.calendar.errors.saveCalendars')),
  })

  const state = toCalendarConnectionState({
    connection,
    hasFailed,
    isDisconnecting: disconnect.isPending,
    isWaiting: waiting !== null,
  })
  const syncedCalendarIds = connection?.calendars.filter(({ isSynced }) => isSynced).map(({ id }) => id) ?? []
  const selectedCalendarIds = choose.isPending ? choose.variables.calendarIds : syncedCalendarIds

  return {
    state,
    connection,
    authorizationUrl: waiting?.authorizationUrl ?? null,
    selectedCalendarIds,
    canChooseCalendars:
      state === CALENDAR_CONNECTION_STATE.connected && !connection?.calendarUnreachable && !choose.isPending,
    isConnecting: start.isPending,
    isDisconnecting: disconnect.isPending,
    isDisconnectDialogOpen,
    setDisconnectDialogOpen,
    connect: () => start.mutate({ client: getClientType() }),
    cancelWaiting: () => setWaiting(null),
    confirmConsentFinished: async () => {
      const { data: latest } = await refetch()
      if (waiting && (latest?.status ?? null) === waiting.fromStatus) {
        toast.info(t('settings.calendar.waiting.notFinished'))
      }
    },
    disconnect: () => disconnect.mutate(),
    retry: () => void refetch(),
    toggleCalendar: (id: string) =>
      choose.mutate({
        calendarIds: selectedCalendarIds.includes(id)
          ? selectedCalendarIds.filter((selected) => selected !== id)
          : [...selectedCalendarIds, id],
      }),
  }
}

export type GoogleCalendarConnection = ReturnType<typeof useGoogleCalendarConnection>

/** What is read from the calendar is out of date as soon as a connection comes about while the page is open. */
function useRefreshOnceConnected(status: Status) {
  const lastStatus = useRef<Status>(null)
  useEffect(() => {
    const isNew = lastStatus.current !== null && lastStatus.current !== status
    lastStatus.current = status
    if (isNew && status === CALENDAR_CONNECTION_STATUS.connected) invalidateCalendarDerivedQueries()
  }, [status])
}
