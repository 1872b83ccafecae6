import { addMinutes } from 'date-fns'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import {
  dismissInAppNotification,
  pushInAppNotification,
  startFailedNotificationKey,
} from './in-app-notifications'
import { playNotificationSound } from './sounds'

/** Says that the session of a calendar event did not start. `declined`: the clinician decided so. */
export function notifyReminderStartFailed(event: CardCalendarEvent, { declined = false } = {}) {
  const timeLeftMs = addMinutes(event.startDate, event.duration).getTime() - Date.now()
  // An event that is started late is over already: then only the clinician clears the card away.
  if (timeLeftMs > 0) setTimeout(() => clearReminderStartFailed(event), timeLeftMs)
  const shell = desktopBridge()
  if (shell) {
    shell.reminderStartFailed({ id: startFailedNotificationKey(event), event })
    return
  }
  pushInAppNotification({ kind: 'start-failed', event, declined })
  if (!declined) playNotificationSound()
}

export function clearReminderStartFailed(event: CardCalendarEvent) {
  const key = startFailedNotificationKey(event)
  const shell = desktopBridge()
  if (shell) shell.reminderStartFailedClear(key)
  else dismissInAppNotification(key)
}
