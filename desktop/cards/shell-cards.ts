import type {
  DeviceSettings,
  ReminderAppointment,
  StartableVisit,
  ToastPayload,
} from '../shared/bridge-records'
import { toMeetingApp } from '../shared/meeting-app'

export const MEETING_CARD_ID = 'meeting-detected'

interface ShellCardsOptions {
  isSignedIn: () => boolean
  /** No session is starting, recording or paused. */
  isSessionIdle: () => boolean
  getNotifications: () => DeviceSettings['notifications']
  getStartableVisits: () => StartableVisit[]
  deliver: (card: ToastPayload) => void
}

/** The one gate of every card, and the cards that the shell itself has reason for. */
export function createShellCards(options: ShellCardsOptions) {
  /** Nobody signed out sees a card; during a session only those about the session show. */
  const pushToast = (card: ToastPayload) => {
    if (options.isSignedIn() && (card.kind === 'session' || options.isSessionIdle())) options.deliver(card)
  }

  return {
    pushToast,

    announceMeeting: ({ app }: { app: string }) => {
      const { enabled, sound } = options.getNotifications().meetingDetected
      if (!enabled) return
      pushToast({
        id: MEETING_CARD_ID,
        kind: 'meeting-detected',
        app,
        meetingApp: toMeetingApp(app),
        scheduledVisits: options.getStartableVisits(),
        sound,
      })
    },

    remindOf: (appointment: ReminderAppointment) => {
      pushToast({
        ...appointment,
        id: `pre-session-${appointment.source}-${appointment.id}`,
        kind: 'pre-session',
        sound: options.getNotifications().preSession.sound,
      })
    },
  }
}
