import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { DesktopDownloadSource } from '@/config/analytics/values'
import { env } from '@/config/environment/env'
import { getAuthStoreState } from '@/services/auth'
import { recordDesktopDownload, stampMeTimestamp } from '@/services/users'
import { DESKTOP_OS, getDesktopOs, type DesktopOs } from '@/utils/client-environment'

export function startDesktopDownload(source: DesktopDownloadSource, os: DesktopOs = getDesktopOs()) {
  track(ANALYTICS_EVENT.DESKTOP_APP_DOWNLOAD_STARTED, { os, source })
  if (getAuthStoreState().isAuthenticated) void noteDownload()
  const installer = os === DESKTOP_OS.WINDOWS ? env.DOWNLOAD_URL_WINDOWS : env.DOWNLOAD_URL_MAC
  window.open(installer, '_blank', 'noopener,noreferrer')
}

async function noteDownload() {
  try {
    await recordDesktopDownload()
    stampMeTimestamp('desktopDownloadClickedAt')
  } catch {
    // Only the set-up checklist misses it.
  }
}
