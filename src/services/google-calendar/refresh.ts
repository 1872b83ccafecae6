import { queryClient } from '@/config/query-client'
import { visitKeys } from '@/services/visits'
import { googleCalendarKeys } from './queries'

const invalidate = (queryKey: readonly unknown[]) => queryClient.invalidateQueries({ queryKey })

export const refreshCalendarConnection = () => invalidate(googleCalendarKeys.connection)

export const refreshCalendarEvents = () => invalidate(googleCalendarKeys.events.all)

/** Appointments list calendar events beside visits. */
export function refreshAppointments() {
  void invalidate(visitKeys.upcomingAppointments)
  void invalidate(visitKeys.startableAppointments.all)
}

/** Everything that is read from the calendar, also what no screen shows now. */
export function invalidateCalendarDerivedQueries() {
  void queryClient.invalidateQueries({ queryKey: googleCalendarKeys.events.all, refetchType: 'all' })
  void invalidate(googleCalendarKeys.guestProfiles.all)
  refreshAppointments()
}
