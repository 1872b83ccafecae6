/*
 * Turns the extension's status into two kinds of report, each guarded by a ref that lasts as long
 * as the component. One effect compares each known status with the one before and tracks the step
 * to installed or pinned; the other sends the version when the user's record lacks it.
 */
import { useEffect, useRef } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useMe, useRecordBrowserExtensionDetection } from '@/services/users'
import { EXTENSION_STATUS } from '../status/extension-status'
import { useBrowserExtensionStatus } from '../status/use-extension-status'

/** Tells the backend which version is here, and analytics when the extension arrives or is pinned. */
export function useExtensionInstallTracking() {
  const { state, isInstalled, pinned, version } = useBrowserExtensionStatus()
  useVersionReport(version)

  const seen = useRef<{ isInstalled: boolean; pinned: boolean | null } | null>(null)
  const isKnown = state !== EXTENSION_STATUS.CHECKING && state !== EXTENSION_STATUS.UNSUPPORTED
  useEffect(() => {
    if (!isKnown) return
    const before = seen.current
    seen.current = { isInstalled, pinned }
    // The first known status is only a baseline, so an extension that was there when the page
    // loaded is not tracked as new.
    if (!before) return
    if (isInstalled && !before.isInstalled) track(ANALYTICS_EVENT.EXTENSION_INSTALLED_DETECTED)
    if (pinned && !before.pinned) track(ANALYTICS_EVENT.EXTENSION_PINNED)
  }, [isKnown, isInstalled, pinned])
}

function useVersionReport(version: string | null) {
  const { data: user } = useMe()
  const { mutate: recordDetection } = useRecordBrowserExtensionDetection()
  const reported = useRef<string | null>(null)
  // Without a user there is no record to compare with, so nothing is sent until one has loaded.
  const isKnown = !user || (user.extensionDetectedAt && user.extensionVersion === version)
  const newVersion = isKnown ? null : version
  useEffect(() => {
    if (newVersion === null || reported.current === newVersion) return
    reported.current = newVersion
    recordDetection({ version: newVersion })
  }, [newVersion, recordDetection])
}
