import { desktopBridge } from '@/config/desktop-bridge'
import type { SessionNotificationPayload } from '../../../desktop/shared/bridge-records'
import { pushInAppNotification } from './in-app-notifications'
import { getNotificationPreference, hasNotificationPreference } from './preferences'
import { playNotificationSound } from './sounds'

/**
 * Tells the clinician what happened to the session, wherever they look. Notices about the length limit can be
 * switched off; faults cannot. In the desktop application the shell shows them.
 */
export function showSessionAlert(alert: SessionNotificationPayload) {
  const shell = desktopBridge()
  if (shell) return shell.fireSessionNotification(alert)
  const { enabled, sound } = hasNotificationPreference(alert.type)
    ? getNotificationPreference(alert.type)
    : { enabled: true, sound: true }
  if (!enabled) return
  pushInAppNotification({ kind: 'session-alert', ...alert })
  if (sound) playNotificationSound()
}
