import { isUnauthorizedError } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { googleCalendarKeys } from '@/services/google-calendar'
import { userQueries } from '@/services/users'
import { APPOINTMENT_GRACE_MINUTES, visitKeys } from '@/services/visits'

/** How often the widget asks again by itself. */
export const AGENDA_REFETCH_MS = 60_000

const AGENDA_WINDOW_HOURS = 48
/** From when until when the agenda asks for appointments. */
export const AGENDA_WINDOW = [APPOINTMENT_GRACE_MINUTES, AGENDA_WINDOW_HOURS] as const

const STALE_AFTER_MS = 10_000

/** For an agenda that the clinician has just opened. */
export function refreshStaleWidgetQueries() {
  const me = userQueries.me.queryKey
  refreshIfStale(me)
  if (isUnauthorizedError(queryClient.getQueryState(me)?.error)) return
  refreshIfStale(visitKeys.startableAppointments(...AGENDA_WINDOW))
  refreshIfStale(googleCalendarKeys.connection)
}

function refreshIfStale(queryKey: readonly unknown[]) {
  const state = queryClient.getQueryState(queryKey)
  if (!state || state.fetchStatus === 'fetching') return
  const answeredAt = Math.max(state.dataUpdatedAt, state.errorUpdatedAt)
  if (Date.now() - answeredAt < STALE_AFTER_MS) return
  void queryClient.refetchQueries({ queryKey, exact: true, type: 'active' })
}
