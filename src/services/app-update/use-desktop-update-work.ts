import { useEffect } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t } from '@/i18n'
import {
  APP_VERSION_STATUS,
  DESKTOP_VERSION_QUERY_OPTIONS,
  useDesktopVersion,
  useDesktopVersionStatus,
} from '@/services/app-version'
import { tellDesktopUpdate, useDesktopUpdateStore } from './desktop-update-store'
import { trackDesktopUpdateFailed } from './track-update-failure'
import { shownFailure } from './use-desktop-app-update'
import { watchDesktopUpdates } from './watch-desktop-updates'

/** Once in the main window of the desktop application: follows the shell's updater and what the backend demands. */
export function useDesktopUpdateWork() {
  useEffect(() => {
    const bridge = desktopBridge()
    return bridge && watchDesktopUpdates(bridge)
  }, [])
  const { data: verdict, isFetched } = useDesktopVersionStatus(
    useDesktopVersion(),
    DESKTOP_VERSION_QUERY_OPTIONS,
  )
  useFailureReports(verdict?.status === APP_VERSION_STATUS.UPDATE_REQUIRED, isFetched)
}

/** Waits until it is known whether the update was required. */
function useFailureReports(isUpdateRequired: boolean, isVerdictAsked: boolean) {
  const update = useDesktopUpdateStore()
  const failure = shownFailure(update, isUpdateRequired)
  const { isUserInitiated, availableVersion: targetVersion } = update
  const { canMoveToApplications } = update.place
  useEffect(() => {
    if (!failure || !isVerdictAsked) return
    trackDesktopUpdateFailed(failure, {
      isUpdateRequired,
      isUserInitiated,
      canMoveToApplications,
      targetVersion,
    })
    if (!isUserInitiated) return
    // A required update says it on its own screen, and one that tried by itself says nothing.
    if (!isUpdateRequired) toast.error(t('update.failed.title'))
    tellDesktopUpdate({ type: 'failureReported' })
  }, [failure, isVerdictAsked, isUpdateRequired, isUserInitiated, canMoveToApplications, targetVersion])
}
