import { env } from '@/config/environment/env'
import { useHadCalendarConnection } from '@/services/device-memory'
import {
  CALENDAR_CONNECTION_STATUS,
  collectAttendeeEmails,
  isCalendarNeedsReconnectError,
  useCachedCalendarConnection,
  useCalendarEvents,
  useGuestProfiles,
  withoutDismissedEvents,
  type CalendarEvent,
  type CalendarWindow,
} from '@/services/google-calendar'
import { getLayerStatus, getSyncedCalendarNames } from './layer-status'
import { useHiddenEvents } from './use-hidden-events'

const NO_EVENTS: CalendarEvent[] = []

/** The events of Google Calendar that lie over the week. */
export function useGoogleCalendarLayer(week: CalendarWindow) {
  const connection = useCachedCalendarConnection()
  const hadConnection = useHadCalendarConnection()
  const isConnected = connection.data?.status === CALENDAR_CONNECTION_STATUS.connected
  const events = useCalendarEvents(week, { enabled: isConnected })
  const { hiddenKeysAt, dismiss, restore } = useHiddenEvents()
  const shownEvents = withoutDismissedEvents(
    events.data?.events ?? NO_EVENTS,
    hiddenKeysAt(events.dataUpdatedAt),
  )
  const guests = useGuestProfiles(collectAttendeeEmails(shownEvents), {
    enabled: isConnected && connection.data?.hasPeopleScope,
  })
  const isLayerVisible = env.GOOGLE_CALENDAR_ENABLED

  return {
    accountEmail: connection.data?.providerAccountEmail ?? null,
    events: shownEvents,
    dismiss,
    restore,
    guestProfiles: guests.profiles,
    isLoadingGuestProfiles: guests.isLoading,
    isLayerVisible,
    isShowingCalendarEvents: isLayerVisible && isConnected,
    // The sessions don't wait for a calendar that has failed to answer once.
    isPending:
      isLayerVisible && ((hadConnection && isFirstTry(connection)) || (isConnected && isFirstTry(events))),
    isRefreshing: events.isFetching,
    lastSyncedAt: events.dataUpdatedAt || null,
    refresh: () => void Promise.all([connection.refetch(), isConnected && events.refetch()]),
    status: getLayerStatus({
      connection: connection.data,
      hasFailed: connection.isError || events.isError || events.data?.calendarUnreachable === true,
      isReconnectAsked: isCalendarNeedsReconnectError(events.error),
      eventCount: events.data && shownEvents.length,
    }),
    syncedCalendarNames: getSyncedCalendarNames(connection.data?.calendars ?? []),
  }
}

export type GoogleCalendarLayer = ReturnType<typeof useGoogleCalendarLayer>

const isFirstTry = (query: { isPending: boolean; failureCount: number }) =>
  query.isPending && query.failureCount === 0
