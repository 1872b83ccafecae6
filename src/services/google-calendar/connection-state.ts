import { CALENDAR_CONNECTION_STATUS, type CalendarConnection } from './records'

/** What a screen about the connection has to show. */
export const CALENDAR_CONNECTION_STATE = {
  loading: 'loading',
  unavailable: 'unavailable',
  notConnected: 'not-connected',
  /** The consent page is open outside this one. */
  connecting: 'connecting',
  connected: 'connected',
  /** Google lets the events be read, but not the list of calendars. */
  connectedNoListScope: 'connected-no-list-scope',
  needsReconnect: 'needs-reconnect',
  disconnecting: 'disconnecting',
} as const
export type CalendarConnectionState =
  (typeof CALENDAR_CONNECTION_STATE)[keyof typeof CALENDAR_CONNECTION_STATE]

type Circumstances = {
  connection: CalendarConnection | undefined
  hasFailed: boolean
  isDisconnecting: boolean
  isWaiting: boolean
}

export function toCalendarConnectionState({
  connection,
  hasFailed,
  isDisconnecting,
  isWaiting,
}: Circumstances): CalendarConnectionState {
  const state = CALENDAR_CONNECTION_STATE
  if (!connection) return hasFailed ? state.unavailable : state.loading
  if (isDisconnecting) return state.disconnecting
  if (needsCalendarReconnect(connection)) return state.needsReconnect
  if (connection.status === CALENDAR_CONNECTION_STATUS.notConnected) {
    return isWaiting ? state.connecting : state.notConnected
  }
  return connection.hasCalendarListScope ? state.connected : state.connectedNoListScope
}

export const needsCalendarReconnect = ({ status }: CalendarConnection) =>
  status === CALENDAR_CONNECTION_STATUS.needsReconnect || status === CALENDAR_CONNECTION_STATUS.revoked
