import { useRouter } from '@tanstack/react-router'
import { useEffect, useState, useSyncExternalStore, type ReactNode } from 'react'
import { useAppStatus } from '@/services/app-status'
import { unfinishedWork } from '@/services/unfinished-work'
import { useLoadedScreens } from '../load-screens'
import { MaintenanceScreen } from './maintenance-screen'

/** While the backend is being worked on, one screen stands in for all; then the page comes back where it was. */
export function MaintenanceGate({ children }: { children: ReactNode }) {
  const router = useRouter()
  const { data: status } = useAppStatus()
  const isInMaintenance = status?.maintenance === true
  const [isClosed, setClosed] = useState(isInMaintenance)
  if (isInMaintenance && !isClosed) setClosed(true)

  useEffect(() => {
    // The guards could ask nobody who is signed in, so they ask again before any page shows.
    if (isClosed && !isInMaintenance) void router.invalidate().finally(() => setClosed(false))
  }, [router, isClosed, isInMaintenance])

  // Behind the screen a session goes on: its words and its audio are still taken down, and saved afterwards.
  const isWorkOpen = useSyncExternalStore(readOnRender, hasUnfinishedWork)
  const Cover = useLoadedScreens()?.MaintenanceCover
  const screen = <MaintenanceScreen message={status?.message ?? null} />
  return (
    <>
      {isClosed && (isWorkOpen && Cover ? <Cover>{screen}</Cover> : screen)}
      {(!isClosed || isWorkOpen) && (
        <div hidden={isClosed} className="contents">
          {children}
        </div>
      )}
    </>
  )
}

const hasUnfinishedWork = () => unfinishedWork().length > 0

/** Looked at whenever this draws anyway; what ends meanwhile may stay behind the screen. */
const readOnRender = () => () => {}
