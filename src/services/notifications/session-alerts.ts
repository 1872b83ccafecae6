import { NOTIFICATION_AUTO_DISMISS_MS } from '@/utils/times/notification-timing'
import type { SessionAlertType } from '@desktop/session-alerts'

export { SESSION_ALERT_TYPE, type SessionAlertType } from '@desktop/session-alerts'

/** Faults have no time-out: they stay until the clinician has seen them. */
export const SESSION_ALERT_TIMEOUTS_MS: Partial<Record<SessionAlertType, number>> = {
  sessionEndingSoon: NOTIFICATION_AUTO_DISMISS_MS,
  sessionAutoClosed: NOTIFICATION_AUTO_DISMISS_MS,
}

/** The other alerts only report the session's length limit. */
export const isErrorSessionAlert = (type: SessionAlertType) => !(type in SESSION_ALERT_TIMEOUTS_MS)
