import { desktopBridge } from '@/config/environment/desktop-bridge'
import type { Source } from '@desktop/analytics-source'
import type { SessionOccasion, StartFailure, ToastPayload } from '@desktop/bridge-records'
import { toReminderStartRequest, trackMeetingDetected } from './reminders'
import { playNotificationSound } from './sounds'

// The cards that the desktop shell sends: its toast window and its widget draw them, and do the same with them.

/** `isNew`: false when it replaces a card about the same thing, which has been counted already. */
export function announceCard(card: ToastPayload, { isNew }: { isNew: boolean }) {
  if (card.sound) playNotificationSound()
  if (isNew && card.kind === 'meeting-detected') trackMeetingDetected(card.meetingApp, 'shown')
}

export function reportCardDismissal(card: ToastPayload, reason: 'timeout' | 'user') {
  if (card.kind !== 'meeting-detected') return
  trackMeetingDetected(card.meetingApp, reason === 'timeout' ? 'expired' : 'dismissed')
}

/** What the button of a card does. */
export function runCardAction(card: ToastPayload) {
  switch (card.kind) {
    case 'pre-session':
      void startFromReminder(toReminderStartRequest(card))
      break
    case 'start-failed':
      startAgain(card)
      break
    case 'meeting-detected':
      trackMeetingDetected(card.meetingApp, 'started_recording')
      desktopBridge()?.toastStartTelehealth()
      break
    case 'generic':
      desktopBridge()?.toastOpenMain(card.id)
      break
    case 'session':
      break
    default:
      card satisfies never
  }
}

function startAgain({ event, visit }: StartFailure) {
  const shell = desktopBridge()
  // The clinician sits in the meeting already.
  if (event) shell?.reminderStartFromEvent({ event, joinedMeet: event.meetUrl !== null })
  else if (visit) shell?.reminderStart(visit.id)
  else shell?.toastStartTelehealth()
}

/** A click beside the button shows what the card is about, and changes nothing. */
export function openAppForCard(card: ToastPayload) {
  switch (card.kind) {
    case 'generic':
      desktopBridge()?.toastOpenMain(card.id)
      break
    case 'pre-session':
    case 'start-failed':
    case 'meeting-detected':
    case 'session':
      desktopBridge()?.showMainWindow()
      break
    default:
      card satisfies never
  }
}

/** While a session is on its way or running, the main window comes forward instead. */
export async function startFromReminder(occasion: SessionOccasion, source?: Source) {
  const shell = desktopBridge()
  if (!shell) return
  if (!(await shell.canStartSession())) {
    shell.showMainWindow()
    return
  }
  if ('visitId' in occasion) {
    shell.reminderStart(occasion.visitId, source)
    return
  }
  const { event } = occasion
  const joinedMeet = event.meetUrl !== null && (await hasSucceeded(shell.openExternalUrl(event.meetUrl)))
  shell.reminderStartFromEvent({ event, joinedMeet, analyticsSource: source })
}

/** When the browser did not open, the main window tries again as it starts the session. */
const hasSucceeded = (opening: Promise<void>) =>
  opening.then(
    () => true,
    () => false,
  )
