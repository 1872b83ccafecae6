import { Outlet } from '@tanstack/react-router'
import { DesktopDragRegion } from '@/components/frame/desktop-drag-region'
import { usePageViewTracking, useSessionRecordingRouteGate } from '@/services/analytics'
import { useDesktopConnectorClaim, useDesktopDrivePickedListener } from '@/services/connectors'
import { useDesktopCalendarClaim, useDesktopCalendarConnectedListener } from '@/services/google-calendar'
import { getLiveVisitState } from '@/services/live-session'
import { useDesktopAuthTokenSync } from '@/services/users'
import { useDesktopVisitSync } from '@/services/visits'
import { isAuxRenderer } from '@/utils/client-environment'
import { MaintenanceGate } from './maintenance-gate'
import { useDesktopNavigationListeners } from './use-desktop-navigation-listeners'

/** What every page of this window shares, signed in or not. */
export function RootScreen() {
  useDesktopAuthTokenSync()
  useDesktopVisitSync(getLiveVisitState)
  // The desktop application's small windows over other programs show screens of their own.
  return isAuxRenderer() ? null : <MainWindow />
}

function MainWindow() {
  useDesktopNavigationListeners()
  useDesktopCalendarClaim()
  useDesktopCalendarConnectedListener()
  useDesktopConnectorClaim()
  useDesktopDrivePickedListener()
  usePageViewTracking()
  useSessionRecordingRouteGate()
  return (
    <>
      <DesktopDragRegion />
      <MaintenanceGate>
        <Outlet />
      </MaintenanceGate>
    </>
  )
}
