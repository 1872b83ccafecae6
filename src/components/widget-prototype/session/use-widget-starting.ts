import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { usePendingFlag } from './use-pending-flag'
import type { WidgetLiveSession } from './use-widget-live-session'

const STARTING_TIMEOUT_MS = 10_000

/** Whether a session is on its way, asked for by the widget or started in the main window. */
export function useWidgetStarting({ status }: WidgetLiveSession) {
  const isLive = status !== 'idle'
  const [isStartingElsewhere, setIsStartingElsewhere] = useState(false)
  const { isPending, setIsPending } = usePendingFlag(isLive, STARTING_TIMEOUT_MS)
  useEffect(
    () =>
      desktopBridge()?.onSessionStartPendingChange((isStarting) => {
        setIsStartingElsewhere(isStarting)
        // Said also of a start that was refused before it could begin.
        if (!isStarting) setIsPending(false)
      }),
    [setIsPending],
  )
  return { isStarting: (isPending || isStartingElsewhere) && !isLive, markStarting: () => setIsPending(true) }
}
