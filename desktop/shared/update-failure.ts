import type { MoveToApplicationsFailure, UpdateFailureReason } from './bridge-records'

/** What an update was doing when it failed. */
export const UPDATE_FAILURE_KIND = {
  UNSUPPORTED: 'unsupported',
  CHECK: 'check',
  DOWNLOAD: 'download',
  INSTALL: 'install',
  NOT_AVAILABLE: 'not_available',
} as const
export type UpdateFailureKind = (typeof UPDATE_FAILURE_KIND)[keyof typeof UPDATE_FAILURE_KIND]

/** Why, as far as the update client's error text tells. */
export const UPDATE_FAILURE_REASON = {
  READ_ONLY_VOLUME: 'read_only_volume',
  CODE_SIGNATURE: 'code_signature',
  NETWORK: 'network',
  UNKNOWN: 'unknown',
} as const satisfies Record<string, UpdateFailureReason>

/** Why the application was not moved into the Applications folder. */
export const MOVE_TO_APPLICATIONS_FAILURE = {
  CANCELLED: 'cancelled',
  FAILED: 'failed',
  RECORDING_AT_RISK: 'recording_at_risk',
  ALREADY_INSTALLED: 'already_installed',
  QUITTING: 'quitting',
} as const satisfies Record<string, MoveToApplicationsFailure>
