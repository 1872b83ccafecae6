/*
 * Turns the update store, the backend's verdict and the dismissed version into the state that
 * screens read, and binds the clinician's actions to it. The hook derives its values on each
 * render and keeps none of its own. `shownFailure` is shared with the failure reports, so a
 * failure hidden here is not reported either.
 */
import {
  APP_VERSION_STATUS,
  useDesktopVersion,
  useDesktopVersionStatus,
  useDismissedUpdateVersion,
} from '@/services/app-version'
import { UPDATE_FAILURE_KIND } from '@desktop/update-failure'
import type { DesktopUpdate, UpdateFailure } from './desktop-update'
import {
  checkForDesktopUpdates,
  dismissDesktopUpdate,
  moveToApplications,
  quitCopyOutsideApplications,
  updateDesktopNow,
} from './desktop-update-actions'
import { tellDesktopUpdate, useDesktopUpdateStore } from './desktop-update-store'
import { UPDATE_LEVEL, type AppUpdateState, type UpdateLevel } from './records'

/** `useDesktopUpdateWork` keeps up to date what this reads. */
export function useDesktopAppUpdate(): AppUpdateState {
  const update = useDesktopUpdateStore()
  const currentVersion = useDesktopVersion()
  // Reads the answer without asking for it. Until it is there `verdict` is undefined, and the
  // update counts as not required.
  const { data: verdict } = useDesktopVersionStatus(currentVersion, { enabled: false })
  const dismissedVersion = useDismissedUpdateVersion()
  const isRequired = verdict?.status === APP_VERSION_STATUS.UPDATE_REQUIRED
  const failure = shownFailure(update, isRequired)
  return {
    level: levelOf(update, isRequired, dismissedVersion),
    currentVersion,
    availableVersion: update.availableVersion,
    minimumVersion: verdict?.minimumVersion ?? null,
    hasUpdate: update.offer !== null,
    isChecking: update.isChecking,
    isInstalling: update.install !== null,
    failure: failure && { kind: failure.kind, canRetry: failure.kind !== UPDATE_FAILURE_KIND.UNSUPPORTED },
    moveToApplications: update.moveOffer,
    actions: {
      onCheckForUpdates: () => void checkForDesktopUpdates(),
      onUpdateNow: () => void updateDesktopNow(),
      onDismissRecommended: dismissDesktopUpdate,
      // The requirement is the one known at this render; it goes along for the tracking of a
      // failed move.
      onMoveToApplications: () => void moveToApplications(isRequired),
      onDismissMoveToApplications: () => tellDesktopUpdate({ type: 'moveOfferClosed' }),
      onQuitCopyOutsideApplications: () => void quitCopyOutsideApplications(),
    },
  }
}

function levelOf(
  { offer, availableVersion, isUnknownVersionDismissed }: DesktopUpdate,
  isRequired: boolean,
  dismissedVersion: string | null,
): UpdateLevel {
  // Comes before the dismissal, so a version waved away earlier cannot hide a required update.
  if (isRequired) return UPDATE_LEVEL.REQUIRED
  const isDismissed =
    isUnknownVersionDismissed || (availableVersion !== null && availableVersion === dismissedVersion)
  // With 2.4.0 offered and 2.4.0 dismissed the level is up to date, though `hasUpdate` stays true.
  return offer && !isDismissed ? UPDATE_LEVEL.RECOMMENDED : UPDATE_LEVEL.UP_TO_DATE
}

/** That there is no update is a failure only for somebody who must have one. */
export function shownFailure({ failure, install }: DesktopUpdate, isRequired: boolean): UpdateFailure | null {
  // A pending attempt hides the failure of the one before it, which shows again if the new one
  // ends the same way.
  if (install || (failure?.kind === UPDATE_FAILURE_KIND.NOT_AVAILABLE && !isRequired)) return null
  return failure
}
