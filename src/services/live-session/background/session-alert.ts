import { desktopBridge } from '@/config/environment/desktop-bridge'
import { EXTENSION_ALERT, type ExtensionAlertKind } from '@/services/browser-extension'
import {
  getNotificationPreference,
  hasNotificationPreference,
  playNotificationSound,
  pushInAppNotification,
  SESSION_ALERT_TYPE,
  type SessionAlertType,
} from '@/services/notifications'
import { showNotice } from '@/services/push'
import { SESSION_ENDING_SOON_LEAD_SECONDS } from '@/services/visits/records'
import type { SessionNotificationPayload } from '@desktop/bridge-records'

const SESSION_ALERT_KIND: Record<SessionAlertType, ExtensionAlertKind> = {
  sessionEndingSoon: EXTENSION_ALERT.SESSION_ENDING_SOON,
  sessionAutoClosed: EXTENSION_ALERT.SESSION_AUTO_CLOSED,
  sessionSaveError: EXTENSION_ALERT.SAVE_ERROR,
  sessionNoAudio: EXTENSION_ALERT.NO_AUDIO,
  sessionTranscriptionError: EXTENSION_ALERT.TRANSCRIPTION_ERROR,
}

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
  const { type, title, body } = alert
  const { enabled, sound } = hasNotificationPreference(type)
    ? getNotificationPreference(type)
    : { enabled: true, sound: true }
  if (!enabled) return
  const leadSeconds = type === SESSION_ALERT_TYPE.sessionEndingSoon ? SESSION_ENDING_SOON_LEAD_SECONDS : 0
  showNotice({
    alert: { kind: SESSION_ALERT_KIND[type], at: Date.now() + leadSeconds * 1000 },
    system: { title, body, tag: `session-alert-${type}`, openUrl: location.href, silent: !sound },
    showInApp: () => {
      pushInAppNotification({ kind: 'session-alert', ...alert })
      if (sound) playNotificationSound()
    },
  })
}
