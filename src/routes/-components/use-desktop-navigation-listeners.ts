import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { desktopBridge } from '@/config/environment/desktop-bridge'

/** Opens the pages that the desktop application's tray and other windows ask for. */
export function useDesktopNavigationListeners() {
  const router = useRouter()
  useEffect(() => {
    const shell = desktopBridge()
    if (!shell) return undefined
    const unsubscribe = [
      shell.onNotchRequestLogin(() => void router.navigate({ to: '/login' })),
      shell.onWidgetRequestOpenCalendarSettings(() => void router.navigate({ to: '/settings/calendar' })),
      shell.onTrayOpenSettings(
        (page) => void router.navigate({ to: page === 'dictate' ? '/settings/dictate' : '/settings' }),
      ),
      shell.onWidgetExpanded((trigger) => track(ANALYTICS_EVENT.WIDGET_EXPANDED, { trigger })),
    ]
    return () => unsubscribe.forEach((end) => end())
  }, [router])
}
