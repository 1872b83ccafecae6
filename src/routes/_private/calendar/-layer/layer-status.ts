import type { TextKey } from '@/i18n'
import {
  CALENDAR_CONNECTION_STATUS,
  type CalendarConnection,
  type ConnectedCalendar,
} from '@/services/google-calendar/records'

/** What can be said of Google's events in the shown week. */
export type LayerStatus = keyof typeof LAYER_STATUS_LABEL_KEYS

const LAYER_STATUS_LABEL_KEYS = {
  loading: 'visits.calendar.layer.reading',
  failed: 'visits.calendar.layer.failed',
  empty: 'visits.calendar.layer.empty',
  needsReconnect: 'visits.calendar.layer.accessWithdrawn',
  notConnected: 'visits.calendar.layer.notConnected',
  noSyncedCalendars: 'visits.calendar.layer.noSyncedCalendars',
  loaded: 'visits.calendar.layer.reading',
} as const satisfies Record<string, TextKey>

const SYNCED_JUST_NOW_MS = 60_000

export const getSyncedCalendarNames = (calendars: readonly ConnectedCalendar[]) =>
  calendars
    .filter(({ isSynced, isEnabled, summary }) => isSynced && isEnabled && summary)
    .map((it) => it.summary)

type LayerFacts = {
  connection: { status: CalendarConnection['status']; calendars: readonly ConnectedCalendar[] } | undefined
  hasFailed: boolean
  /** Google wants a new consent before it answers. */
  isReconnectAsked: boolean
  /** How many events are shown; undefined until they are known. */
  eventCount: number | undefined
}

export function getLayerStatus({
  connection,
  hasFailed,
  isReconnectAsked,
  eventCount,
}: LayerFacts): LayerStatus {
  const { notConnected, needsReconnect, revoked } = CALENDAR_CONNECTION_STATUS
  const status = connection?.status
  if (status === notConnected) return 'notConnected'
  if (status === needsReconnect || status === revoked || isReconnectAsked) return 'needsReconnect'
  if (hasFailed) return 'failed'
  if (connection?.calendars.length && getSyncedCalendarNames(connection.calendars).length === 0) {
    return 'noSyncedCalendars'
  }
  if (eventCount === undefined) return 'loading'
  return eventCount === 0 ? 'empty' : 'loaded'
}

type SyncFacts = { status: LayerStatus; isRefreshing: boolean; lastSyncedAt: number | null; now: number }

/** `since` is the time to name in the text. */
export function getLayerStatusLabel({ status, isRefreshing, lastSyncedAt, now }: SyncFacts): {
  key: TextKey
  since?: number
} {
  if (isRefreshing && (status === 'loaded' || status === 'empty'))
    return { key: 'visits.calendar.layer.syncing' }
  if (status !== 'loaded' || lastSyncedAt === null) return { key: LAYER_STATUS_LABEL_KEYS[status] }
  return now - lastSyncedAt < SYNCED_JUST_NOW_MS
    ? { key: 'visits.calendar.layer.syncedJustNow' }
    : { key: 'visits.calendar.layer.syncedAgo', since: lastSyncedAt }
}

/** The name of a single calendar goes without saying. */
export const shouldListSyncedCalendars = (status: LayerStatus, names: readonly string[]) =>
  status !== 'notConnected' && status !== 'needsReconnect' && names.length > 1
