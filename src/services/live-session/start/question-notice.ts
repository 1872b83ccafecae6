import { desktopBridge } from '@/config/environment/desktop-bridge'
import { t, type TextKey } from '@/i18n'
import { playNotificationSound } from '@/services/notifications'
import { closePushNotifications, showSystemOrInAppNotification } from '@/services/push'

const TAG = 'session-start-question'

/** The clinician may be in the meeting that opened with the start, and believe that it is recorded. */
export function callToPage(reason: TextKey) {
  if (document.hasFocus()) return
  desktopBridge()?.showMainWindow()
  void showSystemOrInAppNotification({
    showInApp: playNotificationSound,
    system: {
      title: t('reminders.startFailed.declinedTitle'),
      body: t(reason),
      tag: TAG,
      openUrl: location.href,
      silent: false,
    },
  })
}

export const questionAnswered = () => void closePushNotifications(TAG).catch(() => {})
