import { app, type BrowserWindow, powerMonitor } from 'electron'
import { getAuthState } from '../account/auth-state'
import { createNotificationRouter } from '../cards/notification-channel'
import { createShellCards, MEETING_CARD_ID } from '../cards/shell-cards'
import { getMainWindow } from '../main-window/main-window'
import { MeetingDetector } from '../meetings/meeting-detector'
import { readMeetings } from '../meetings/read-meetings'
import { ReminderScheduler } from '../reminders/reminder-scheduler'
import { getSessionMode } from '../session/session-state'
import { getStartableVisits } from '../session/startable-visits'
import { getSettings } from '../settings/settings-store'
import { createToastCards } from '../windows/toast-cards'
import { hideToastWindow, showToastWindow } from '../windows/toast-window'
import { resolveBuildResourcePath } from './build-resources'

interface CardWindows {
  toastWindow: BrowserWindow
  widgetWindow: BrowserWindow
}

/** The cards above other applications: where they show, and what the shell itself has cards for. */
export function joinCards({ toastWindow, widgetWindow }: CardWindows) {
  const toast = createToastCards({ window: toastWindow, show: showToastWindow, hide: hideToastWindow })
  const router = createNotificationRouter({
    widgetWindow,
    sendToToast: toast.sendToast,
    removeFromToast: toast.removeFromToast,
  })
  const cards = createShellCards({
    isSignedIn: getAuthState,
    getSessionMode,
    getNotifications: () => getSettings().notifications,
    getStartableVisits,
    deliver: (card) => router.deliver(card),
  })
  const removeToast = (cardId: string) => router.remove(cardId)

  return {
    ...toast,
    pushToast: cards.pushToast,
    removeToast,
    setWidgetAcceptsNotifications: router.setWidgetAccepts,

    reminderScheduler: new ReminderScheduler({
      getSettings,
      onResume: (listener) => powerMonitor.on('resume', listener),
      onReminderFire: cards.remindOf,
    }),

    meetingDetector: new MeetingDetector({
      readMeetings: () =>
        readMeetings({
          platform: process.platform,
          executablePath: app.getPath('exe'),
          audioInputProcessesPath: resolveBuildResourcePath('audio-input-processes'),
        }),
      getMainWindow,
      onMeetingDetected: cards.announceMeeting,
      onMeetingEnded: () => removeToast(MEETING_CARD_ID),
    }),
  }
}
