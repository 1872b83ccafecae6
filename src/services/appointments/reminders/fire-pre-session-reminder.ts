import { t } from '@/i18n'
import { minutesUntil } from '@/i18n/dates'
import { onSignedOut } from '@/services/auth'
import { EXTENSION_ALERT, offerAlertToExtension, REMINDER_ACTION } from '@/services/browser-extension'
import {
  forgetSessionReminders,
  getNotificationPreference,
  playNotificationSound,
  pushInAppNotification,
} from '@/services/notifications'
import { closePushNotifications, showNotice } from '@/services/push'
import type { PreSessionReminder } from '@desktop/bridge-records'
import { preSessionOpenUrl } from './push-reference'
import { rememberMeetingUrl } from './remembered-meetings'

const notificationTag = (pushReference: string) => `pre-session-${pushReference}`

/** What the system shows may be read by anybody near the screen: it names no session. */
function systemNotification(
  { source, startDate }: PreSessionReminder,
  pushReference: string,
  isSilent: boolean,
) {
  const count = Math.max(1, minutesUntil(new Date(startDate), new Date()))
  return {
    title: t(source === 'visit' ? 'reminders.system.sessionTitle' : 'reminders.system.calendarTitle', {
      count,
    }),
    body: t('reminders.system.body'),
    tag: notificationTag(pushReference),
    openUrl: preSessionOpenUrl(pushReference),
    silent: isSilent,
  }
}

interface Options {
  pushReference: string | null
  /** The clinician came here through the system's notification. */
  inAppOnly?: boolean
}

/** Whether anybody wants to be reminded is for the caller to know. */
export function firePreSessionReminder(
  reminder: PreSessionReminder,
  { pushReference, inAppOnly = false }: Options,
) {
  const { sound } = getNotificationPreference('preSession')
  const showInApp = () => {
    pushInAppNotification({ kind: 'pre-session', ...reminder })
    if (sound) playNotificationSound()
  }
  if (inAppOnly) {
    showInApp()
    if (pushReference) closePushNotifications(notificationTag(pushReference)).catch(() => {})
    return
  }
  const { name, startDate, meetUrl } = reminder
  const at = Date.parse(startDate)
  // Kept whatever the extension answers: on a busy computer it may show the reminder after this page has given it up.
  const reminderId = meetUrl ? rememberMeetingUrl(meetUrl, at) : undefined
  showNotice({
    showInApp,
    system: pushReference === null ? null : systemNotification(reminder, pushReference, !sound),
    alert: {
      kind: EXTENSION_ALERT.UPCOMING_SESSION,
      at,
      name: name ?? undefined,
      reminderId,
      reminderAction: reminderId ? REMINDER_ACTION.JOIN_MEETING : REMINDER_ACTION.OPEN_APP,
    },
  })
}

/**
 * The extension names the next session until it has begun, also to whoever signs in next. Of each kind it keeps the
 * newest alert alone, so one that is long over takes the name away.
 */
const forgetAlert = () => offerAlertToExtension({ kind: EXTENSION_ALERT.UPCOMING_SESSION, at: 0 })
onSignedOut(forgetAlert)

/** Once it is closed to the clinician: its sessions are no longer theirs to see or to start. */
export function forgetRemindersOfClinic() {
  forgetSessionReminders()
  forgetAlert()
}
