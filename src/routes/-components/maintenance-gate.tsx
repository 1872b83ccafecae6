import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef, type ReactNode } from 'react'
import { useAppStatus } from '@/services/app-status'
import { MaintenanceScreen } from './maintenance-screen'

/** While the backend is being worked on, one screen stands in for all; then the page comes back where it was. */
export function MaintenanceGate({ children }: { children: ReactNode }) {
  const router = useRouter()
  const { data: status } = useAppStatus()
  const isInMaintenance = status?.maintenance === true
  const wasInMaintenance = useRef(isInMaintenance)

  useEffect(() => {
    // The guards could ask nobody who is signed in, so they ask again.
    if (wasInMaintenance.current && !isInMaintenance) void router.invalidate()
    wasInMaintenance.current = isInMaintenance
  }, [router, isInMaintenance])

  return isInMaintenance ? <MaintenanceScreen message={status.message} /> : children
}
