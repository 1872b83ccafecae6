import { Outlet } from '@tanstack/react-router'
import { DesktopDragRegion } from '@/components/frame/desktop-drag-region'
import { usePageViewTracking, useSessionRecordingRouteGate } from '@/services/analytics'
import { useDesktopAuthTokenSync } from '@/services/users'
import { isAuxRenderer } from '@/utils/client-environment'
import { useLoadedScreens } from '../load-screens'
import { MaintenanceGate } from './maintenance-gate'
import { useDesktopNavigationListeners } from './use-desktop-navigation-listeners'

/** What every page of this window shares, signed in or not. */
export function RootScreen() {
  useDesktopAuthTokenSync()
  const screens = useLoadedScreens()
  return (
    <>
      {screens && <screens.WindowWork />}
      {/* The desktop application's small windows over other programs show screens of their own. */}
      {!isAuxRenderer() && <MainWindow />}
    </>
  )
}

function MainWindow() {
  useDesktopNavigationListeners()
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
