import { queryClient } from '@/config/queries/query-client'
import { googleCalendarKeys } from './keys'

const invalidate = (queryKey: readonly unknown[]) => queryClient.invalidateQueries({ queryKey })

export const refreshCalendarConnection = () => invalidate(googleCalendarKeys.connection)

/** Appointments list calendar events beside visits. */
export const refreshAppointments = () =>
  void queryClient.invalidateQueries({ predicate: ({ meta }) => meta?.listsCalendarEvents === true })

/** For an event that was hidden or shown again, wherever it is listed. */
export function refreshCalendarEvents() {
  void invalidate(googleCalendarKeys.events.all)
  void invalidate(googleCalendarKeys.hiddenEvents)
  refreshAppointments()
}

/** Everything that is read from the calendar, also what no screen shows now. */
export function invalidateCalendarDerivedQueries() {
  void queryClient.invalidateQueries({ queryKey: googleCalendarKeys.events.all, refetchType: 'all' })
  void invalidate(googleCalendarKeys.guestProfiles.all)
  refreshAppointments()
}
