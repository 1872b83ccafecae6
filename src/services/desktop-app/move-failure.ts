import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { reportMoveToApplicationsFailure } from '@/config/monitoring/error-reports'

/** The application could not be moved into the Applications folder. */
export function trackMoveToApplicationsFailed({ isUpdateRequired }: { isUpdateRequired: boolean }) {
  track(ANALYTICS_EVENT.DESKTOP_MOVE_TO_APPLICATIONS_FAILED, { is_update_required: isUpdateRequired })
  reportMoveToApplicationsFailure(isUpdateRequired)
}
