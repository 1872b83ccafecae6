import { isToggleableNotification } from '../settings/device-settings'
import type { DeviceSettings, SessionNotificationPayload, ToastPayload } from '../shared/bridge-records'
import type { SessionAlertType } from '../shared/session-alerts'

/** Their cards have no time-out. */
export const SESSION_FAULTS: readonly SessionAlertType[] = [
  'sessionSaveError',
  'sessionNoAudio',
  'sessionNoWords',
  'sessionPatientNotHeard',
  'sessionTranscriptionError',
]

/** Null when the clinician has switched this one off. Faults always show, with their sound. */
export function toSessionCard(
  { type, title, body, limit }: SessionNotificationPayload,
  { notifications }: Pick<DeviceSettings, 'notifications'>,
): ToastPayload | null {
  const { enabled, sound } = isToggleableNotification(type)
    ? notifications[type]
    : { enabled: true, sound: true }
  if (!enabled) return null
  // Named by its type, a newer card takes the place of the older one.
  return { id: type, kind: 'session', notificationType: type, title, body, limit, sound }
}
