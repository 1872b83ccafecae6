import { Outlet } from '@tanstack/react-router'
import { DesktopDragRegion } from '@/components/frame/desktop-drag-region'
import { usePageViewTracking, useSessionRecordingRouteGate } from '@/services/analytics'
import { useDesktopAuthTokenSync } from '@/services/users'
import { useLoadedScreens } from '../load-screens'
import { MaintenanceGate } from './maintenance-gate'
import { useDesktopNavigationListeners } from './use-desktop-navigation-listeners'

/** What every page of the main window shares, signed in or not. */
export function RootScreen() {
  useDesktopAuthTokenSync()
  useDesktopNavigationListeners()
  usePageViewTracking()
  useSessionRecordingRouteGate()
  const screens = useLoadedScreens()
  return (
    <>
      {screens && <screens.WindowWork />}
      <DesktopDragRegion />
      <MaintenanceGate>
        <Outlet />
      </MaintenanceGate>
    </>
  )
}
