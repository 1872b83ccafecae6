import type { TextKey } from '@/i18n'
import { clearReminderStartFailed, notifyReminderStartFailed } from '@/services/notifications'
import { raiseTabSignal, TAB_SIGNAL } from '@/services/tab-indicators'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import { callToPage, questionAnswered, tellStartFailed } from './question-notice'

const START_FROM_EVENT_TIMEOUT_MS = 10_000

/**
 * Also shown when a start takes too long. The time in which the clinician answers a question does not count, but the
 * meeting that has just opened may hide it from them.
 */
export function startFailedNotice(event: CardCalendarEvent) {
  let timer: ReturnType<typeof setTimeout>
  const disarm = () => {
    clearTimeout(timer)
    questionAnswered()
  }
  const tellLater = (tell: () => void) => {
    disarm()
    timer = setTimeout(tell, START_FROM_EVENT_TIMEOUT_MS)
  }
  return {
    arm: () => tellLater(() => tellStartFailed(event)),
    ask: (question: TextKey) => {
      clearReminderStartFailed(event)
      tellLater(() => {
        // For whoever allows no notifications.
        raiseTabSignal(TAB_SIGNAL.notRecording)
        callToPage(question)
      })
    },
    decline: () => {
      disarm()
      notifyReminderStartFailed(event, { declined: true })
    },
    fail: () => {
      disarm()
      tellStartFailed(event)
    },
    clear: () => {
      disarm()
      clearReminderStartFailed(event)
    },
  }
}
