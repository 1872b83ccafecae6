import { desktopBridge } from '@/config/environment/desktop-bridge'
import {
  getNotificationPreference,
  hasNotificationPreference,
  playNotificationSound,
  pushInAppNotification,
} from '@/services/notifications'
import { closePushNotifications, showPushNotification } from '@/services/push'
import type { SessionNotificationPayload } from '@desktop/bridge-records'

/**
 * Tells the clinician what happened to the session, wherever they look: as a card on this page, or through the system
 * when nobody looks at the page. Notices about the length limit can be switched off; faults cannot. In the desktop
 * application the shell shows them.
 */
export function showSessionAlert(alert: SessionNotificationPayload) {
  const shell = desktopBridge()
  if (shell) {
    shell.fireSessionNotification(alert)
    return
  }
  const { enabled, sound } = hasNotificationPreference(alert.type)
    ? getNotificationPreference(alert.type)
    : { enabled: true, sound: true }
  if (enabled) void showInBrowser(alert, sound)
}

async function showInBrowser(alert: SessionNotificationPayload, hasSound: boolean) {
  const { title, body } = alert
  const tag = `session-alert-${alert.type}`
  if (await showPushNotification({ title, body, tag, openUrl: location.href, silent: !hasSound })) return
  pushInAppNotification({ kind: 'session-alert', ...alert })
  if (hasSound) playNotificationSound()
  await closePushNotifications(tag).catch(() => {})
}
