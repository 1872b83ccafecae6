import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t, type TextKey } from '@/i18n'
import { notifyReminderStartFailed, playNotificationSound } from '@/services/notifications'
import { closePushNotifications, showSystemOrInAppNotification } from '@/services/push'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import type { CardCalendarEvent } from '@desktop/bridge-records'

const TAG = 'session-start-question'

/** A notice that is shown while older ones are looked for would be closed with them. */
let closing = Promise.resolve()

/** The clinician may be in the meeting that opened with the start, and believe that it is recorded. */
export function callToPage(reason: TextKey) {
  if (document.hasFocus()) return
  desktopBridge()?.showMainWindow()
  const system = {
    title: t('reminders.startFailed.declinedTitle'),
    body: t(reason),
    tag: TAG,
    openUrl: location.href,
    silent: false,
  }
  void closing.then(() => showSystemOrInAppNotification({ showInApp: playNotificationSound, system }))
}

/** The meeting covers the card that says so. Only the desktop's stands in front. */
export function tellStartFailed(event: CardCalendarEvent) {
  notifyReminderStartFailed(event)
  if (!IS_DESKTOP_APP) callToPage('reminders.startFailed.title')
}

export function questionAnswered() {
  closing = closePushNotifications(TAG).catch(() => {})
}
