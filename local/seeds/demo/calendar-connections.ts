import type { StoredCalendarConnection } from '../../core/practice/calendar.ts'
import type { World } from '../../core/world/world.ts'
import { minutesFromNow } from '../times.ts'

export const OWN_CALENDAR = 'owner@demo.example'
export const CLINIC_CALENDAR = 'riverside@calendar.example'

const calendarsOf = (email: string) => [
  { id: email, summary: email, is_primary: true, is_synced: true, is_enabled: true },
  { id: CLINIC_CALENDAR, summary: 'Riverside Clinic', is_primary: false, is_synced: true, is_enabled: true },
  { id: 'family@calendar.example', summary: 'Family', is_primary: false, is_synced: false, is_enabled: true },
]

/** A connection that works, one that asks to sign in again, and one that was withdrawn. */
export function calendarConnections(world: World): void {
  connect(world, 1, 'connected')
  connect(world, 3, 'needs_reconnect')
  connect(world, 4, 'revoked')
}

function connect(world: World, userId: number, status: StoredCalendarConnection['status']): void {
  const user = world.collection('users').get(userId)
  if (!user) return
  const connected_at = minutesFromNow(world, -90 * 1_440)
  user.calendar_first_connected_at = connected_at
  user.onboarding.calendar_completed_at = connected_at
  user.onboarding.calendar_method = 'connected'
  world.collection('calendar_connections').put({
    id: userId,
    status,
    provider_account_email: user.email_address,
    connected_at,
    has_calendar_list_scope: true,
    has_people_scope: true,
    calendar_unreachable: false,
    calendars: calendarsOf(user.email_address),
  })
}
