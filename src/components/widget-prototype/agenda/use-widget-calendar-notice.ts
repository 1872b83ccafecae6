/*
 * Picks at most one calendar notice for an agenda that is ready, in a fixed order: connect,
 * reconnect, unreachable. The connection is polled only while the agenda is listed, at the same
 * interval as the appointments.
 */
import { useState } from 'react'
import { env } from '@/config/environment/env'
import { queryClient } from '@/config/queries/query-client'
import {
  CALENDAR_CONNECTION_STATUS,
  getCalendarBannerSkippedKey,
  needsCalendarReconnect,
  useCalendarConnection,
} from '@/services/google-calendar'
import { useUserLocalFlag } from '@/services/users'
import { visitKeys } from '@/services/visits'
import { AGENDA_REFETCH_MS } from './agenda-queries'
import type { AgendaState } from './agenda-state'

export type CalendarNotice =
  | { kind: 'connect'; dismiss: () => void }
  | { kind: 'reconnect' }
  | { kind: 'unreachable'; isRetrying: boolean; retry: () => void }

/** Why events of the calendar may be missing in the agenda. */
export function useWidgetCalendarNotice(agenda: AgendaState): CalendarNotice | null {
  const isListed = env.GOOGLE_CALENDAR_ENABLED && agenda.status === 'ready'
  const { data: connection } = useCalendarConnection({
    enabled: isListed,
    refetchInterval: AGENDA_REFETCH_MS,
  })
  const skipped = useUserLocalFlag(getCalendarBannerSkippedKey, { enabled: false })
  const [isRetrying, setIsRetrying] = useState(false)

  async function retry() {
    setIsRetrying(true)
    // By default this promise resolves even when the refetch fails, so the flag below is reset
    // either way.
    await queryClient.refetchQueries({ queryKey: visitKeys.startableAppointments.all, type: 'active' })
    setIsRetrying(false)
  }

  // Waiting for the stored flag keeps a dismissed notice from flashing up. The return also narrows
  // agenda to its ready state, which the last line relies on.
  if (!isListed || !skipped.isReady) return null
  if (connection?.status === CALENDAR_CONNECTION_STATUS.notConnected) {
    // A dismissed connect notice ends the search: even with calendarUnreachable set, an
    // unconnected calendar gives null.
    return skipped.isSet ? null : { kind: 'connect', dismiss: skipped.set }
  }
  if (connection && needsCalendarReconnect(connection)) return { kind: 'reconnect' }
  // Also reached while the connection is still loading, so an unreachable calendar is reported
  // without waiting for it.
  return agenda.calendarUnreachable ? { kind: 'unreachable', isRetrying, retry: () => void retry() } : null
}
