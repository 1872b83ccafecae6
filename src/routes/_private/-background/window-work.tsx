import { useDesktopConnectorClaim, useDesktopDrivePickedListener } from '@/services/connectors'
import { useDesktopCalendarClaim, useDesktopCalendarConnectedListener } from '@/services/google-calendar'
import { getLiveVisitState } from '@/services/live-session'
import { useDesktopVisitSync } from '@/services/visits'

/** Keeps this window in step with the desktop application's others, also while nobody is signed in. */
export function WindowWork() {
  useDesktopVisitSync(getLiveVisitState)
  useDesktopCalendarClaim()
  useDesktopCalendarConnectedListener()
  useDesktopConnectorClaim()
  useDesktopDrivePickedListener()
  return null
}
