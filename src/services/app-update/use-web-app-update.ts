/*
 * Compares the build this page runs with the deployed one and offers a reload when they differ. It
 * returns the same shape as the desktop hook, with everything a browser cannot do filled in from
 * `NOTHING_TO_DO`.
 */
import { create } from 'zustand'
import { BUILD_ID } from '@/config/environment/env'
import { useWebBuild } from '@/services/app-version'
import { useIsSessionBusy } from '@/services/live-session'
import { UPDATE_LEVEL, type AppUpdateState } from './records'

const BUILD_CHECK_INTERVAL_MS = 5 * 60_000

/** The deployed build whose offer was waved away on this page. */
const useDismissedBuild = create<{ buildId: string | null }>(() => ({ buildId: null }))

/** In a browser the newest version is one reload away. */
export function useWebAppUpdate(): AppUpdateState {
  const { data: deployed } = useWebBuild({
    refetchInterval: BUILD_CHECK_INTERVAL_MS,
    refetchOnWindowFocus: 'always',
    retry: false,
  })
  const dismissedId = useDismissedBuild((dismissed) => dismissed.buildId)
  const isBusy = useIsSessionBusy()
  // Until the deployed build is known there is no update to tell of.
  const hasUpdate = deployed !== undefined && deployed.buildId !== BUILD_ID
  // A busy session holds back the offer but not `hasUpdate`.
  const isOffered = hasUpdate && deployed.buildId !== dismissedId && !isBusy
  return {
    ...NOTHING_TO_DO,
    level: isOffered ? UPDATE_LEVEL.RECOMMENDED : UPDATE_LEVEL.UP_TO_DATE,
    hasUpdate,
    actions: {
      ...NOTHING_TO_DO.actions,
      onUpdateNow: () => {
        // Asked again here, because a screen may offer the button on `hasUpdate` alone, and a
        // reload would break off the session.
        if (!isBusy) window.location.reload()
      },
      // Lives in memory, so a reload forgets it; a later build has another id and is offered
      // again.
      onDismissRecommended: () => deployed && useDismissedBuild.setState(deployed),
    },
  }
}

const ignore = () => {}

const NOTHING_TO_DO: Omit<AppUpdateState, 'level' | 'hasUpdate'> = {
  currentVersion: null,
  availableVersion: null,
  minimumVersion: null,
  isChecking: false,
  isInstalling: false,
  failure: null,
  moveToApplications: null,
  actions: {
    onCheckForUpdates: ignore,
    onUpdateNow: ignore,
    onDismissRecommended: ignore,
    onMoveToApplications: ignore,
    onDismissMoveToApplications: ignore,
    onQuitCopyOutsideApplications: ignore,
  },
}
