import { useDesktopConnectorClaim, useDesktopDrivePickedListener } from '@/services/connectors'
import { useDesktopCalendarClaim, useDesktopCalendarConnectedListener } from '@/services/google-calendar'
import { getLiveVisitState } from '@/services/live-session'
import { useDesktopVisitSync } from '@/services/visits'
import { isAuxRenderer } from '@/utils/client-environment'

/** Keeps every window of the desktop application in step, also while nobody is signed in. */
export function WindowWork() {
  useDesktopVisitSync(getLiveVisitState)
  return isAuxRenderer() ? null : <ConnectionClaims />
}

function ConnectionClaims() {
  useDesktopCalendarClaim()
  useDesktopCalendarConnectedListener()
  useDesktopConnectorClaim()
  useDesktopDrivePickedListener()
  return null
}
