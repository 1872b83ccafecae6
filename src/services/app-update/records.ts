import type { UpdateFailureKind } from '@desktop/update-failure'

export const UPDATE_LEVEL = {
  UP_TO_DATE: 'up_to_date',
  RECOMMENDED: 'recommended',
  REQUIRED: 'required',
} as const
export type UpdateLevel = (typeof UPDATE_LEVEL)[keyof typeof UPDATE_LEVEL]

/** What keeps the application out of the Applications folder. */
export const MOVE_TO_APPLICATIONS_ERROR = {
  SESSION_IN_PROGRESS: 'session_in_progress',
  ALREADY_INSTALLED: 'already_installed',
  FAILED: 'failed',
} as const
export type MoveToApplicationsError =
  (typeof MOVE_TO_APPLICATIONS_ERROR)[keyof typeof MOVE_TO_APPLICATIONS_ERROR]

/** The offer to move the application to where it can update. */
export interface MoveOffer {
  outcome: MoveToApplicationsError | null
  isMoving: boolean
}

/** How the application stands to its newest version, for every screen that tells or offers something about it. */
export interface AppUpdateState {
  level: UpdateLevel
  /** The three versions are null in a browser, and until they are known. */
  currentVersion: string | null
  availableVersion: string | null
  /** The lowest that the backend still works with. */
  minimumVersion: string | null
  hasUpdate: boolean
  isChecking: boolean
  /** The clinician asked for the update and it is on its way. */
  isInstalling: boolean
  failure: { kind: UpdateFailureKind; canRetry: boolean } | null
  moveToApplications: MoveOffer | null
  actions: AppUpdateActions
}

interface AppUpdateActions {
  onCheckForUpdates: () => void
  onUpdateNow: () => void
  onDismissRecommended: () => void
  onMoveToApplications: () => void
  onDismissMoveToApplications: () => void
  onQuitCopyOutsideApplications: () => void
}
