/*
 * Sends a desktop update failure to analytics, and to the error reports as well if the update is
 * required. What was sent is remembered by key in a collection shared with the monitoring module.
 */
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { reportDesktopUpdateFailure, reportedUpdateFailures } from '@/config/monitoring/error-reports'
import type { UpdateFailure } from './desktop-update'

interface FailureContext {
  isUpdateRequired: boolean
  isUserInitiated: boolean
  canMoveToApplications: boolean
  targetVersion: string | null
}

/** Reports a failure once, again when the update became required, and again when the clinician met it. */
export function trackDesktopUpdateFailed(
  { id, kind, reason }: UpdateFailure,
  { isUpdateRequired, isUserInitiated, canMoveToApplications, targetVersion }: FailureContext,
) {
  // A silent failure 'not_available:1' leaves the key 'not_available:1:required=false'. If the
  // clinician then meets it, 'not_available:1:user' is new, and one unknown key is enough to send
  // it again.
  const keys = [`${id}:required=${isUpdateRequired}`, ...(isUserInitiated ? [`${id}:user`] : [])]
  if (keys.every((key) => reportedUpdateFailures.has(key))) return
  for (const key of keys) reportedUpdateFailures.add(key)

  track(ANALYTICS_EVENT.DESKTOP_UPDATE_FAILED, {
    failure_kind: kind,
    failure_reason: reason,
    is_update_required: isUpdateRequired,
    user_initiated: isUserInitiated,
    outside_applications_folder: canMoveToApplications,
    target_version: targetVersion,
  })
  if (isUpdateRequired) reportDesktopUpdateFailure({ kind, reason, canMoveToApplications })
}
