import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { captureEvent, track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { isRecordedPath, updateSessionRecording } from '@/config/analytics/recording'
import { isTagManagerEnabled } from '@/config/analytics/tag-manager'
import { useIsAuthenticated } from '@/services/auth'
import { isAuxRenderer } from '@/utils/client-environment'
import { sanitizeRoute } from '@/utils/sanitize-route'

/** Reports every page that opens. The tag manager counts pages for web analytics itself. */
export function usePageViewTracking() {
  const router = useRouter()
  const isAuthenticated = useIsAuthenticated()
  useEffect(() => {
    if (isAuxRenderer()) return undefined
    const report = isTagManagerEnabled ? captureEvent : track
    return router.subscribe('onResolved', ({ toLocation, hrefChanged }) => {
      // Signing in and out only loads the page anew.
      if (!hrefChanged) return
      report(ANALYTICS_EVENT.PAGE_VIEW, {
        route_name: sanitizeRoute(toLocation.href),
        is_authenticated: isAuthenticated,
      })
    })
  }, [router, isAuthenticated])
}

/** Stops the session replay before a screen with patient data shows, and starts it once another one stands. */
export function useSessionRecordingRouteGate() {
  const router = useRouter()
  useEffect(() => {
    updateSessionRecording(router.state.location.pathname)
    const leaving = router.subscribe('onBeforeNavigate', ({ toLocation }) => {
      if (!isRecordedPath(toLocation.pathname)) updateSessionRecording(toLocation.pathname)
    })
    const arrived = router.subscribe('onResolved', ({ toLocation }) =>
      updateSessionRecording(toLocation.pathname),
    )
    return () => {
      leaving()
      arrived()
    }
  }, [router])
}
