import type {
  DeviceSettings,
  ReminderAppointment,
  StartableVisit,
  ToastPayload,
} from '../shared/bridge-records'
import type { SessionMode } from '../session/session-state'
import { toMeetingApp } from '../shared/meeting-app'

export const MEETING_CARD_ID = 'meeting-detected'

interface ShellCardsOptions {
  isSignedIn: () => boolean
  getSessionMode: () => SessionMode
  getNotifications: () => DeviceSettings['notifications']
  getStartableVisits: () => StartableVisit[] | null
  deliver: (card: ToastPayload) => void
}

/** During a session only cards about it show, and one about a start that was to end it. */
const isShownDuring = (mode: SessionMode, card: ToastPayload) =>
  mode === 'idle' ||
  card.kind === 'session' ||
  card.kind === 'start-failed' ||
  (card.kind === 'meeting-detected' && card.isSessionOpen === true)

/** Whoever was signed out while a session started must know, too. That card names nobody. */
const isForAnybody = (card: ToastPayload) => card.kind === 'start-failed' && !card.event && !card.visit

/** The one gate of every card, and the cards that the shell itself has reason for. */
export function createShellCards(options: ShellCardsOptions) {
  const pushToast = (card: ToastPayload) => {
    if (!options.isSignedIn() && !isForAnybody(card)) return
    if (isShownDuring(options.getSessionMode(), card)) options.deliver(card)
  }

  return {
    pushToast,

    announceMeeting: ({ app, isAskedFor = false }: { app: string; isAskedFor?: boolean }) => {
      const { enabled, sound } = options.getNotifications().meetingDetected
      const mode = options.getSessionMode()
      const isSessionOpen = isAskedFor && (mode === 'active' || mode === 'paused')
      const scheduledVisits = options.getStartableVisits()
      const isOffered = enabled && scheduledVisits !== null
      // Whoever gets no offers must still know whose session records the call.
      if (!isOffered && !isSessionOpen) return
      pushToast({
        id: MEETING_CARD_ID,
        kind: 'meeting-detected',
        app,
        meetingApp: toMeetingApp(app),
        scheduledVisits: scheduledVisits ?? [],
        ...(isSessionOpen && { isSessionOpen }),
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
