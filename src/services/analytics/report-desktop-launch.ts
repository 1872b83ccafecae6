import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { isAuxRenderer } from '@/utils/client-environment'

const EVENT_OF_LAUNCH = {
  first_opened: ANALYTICS_EVENT.DESKTOP_APP_FIRST_OPENED,
  opened: ANALYTICS_EVENT.DESKTOP_APP_OPENED,
} as const

/** The shell tells of each launch once, so a reload of the window reports nothing. */
export async function reportDesktopLaunch() {
  if (isAuxRenderer()) return
  const launch = await desktopBridge()
    ?.consumeLaunchKind?.()
    .catch(() => null)
  if (launch) track(EVENT_OF_LAUNCH[launch])
}
