import { clearReminderStartFailed, notifyReminderStartFailed } from '@/services/notifications'
import type { CardCalendarEvent } from '@desktop/bridge-records'

const START_FROM_EVENT_TIMEOUT_MS = 10_000

/** Also shown when a start takes too long. The time in which the clinician answers questions does not count. */
export function startFailedNotice(event: CardCalendarEvent) {
  let timer: ReturnType<typeof setTimeout>
  const disarm = () => clearTimeout(timer)
  return {
    arm: () => {
      disarm()
      timer = setTimeout(() => notifyReminderStartFailed(event), START_FROM_EVENT_TIMEOUT_MS)
    },
    show: (options?: { declined: boolean }) => {
      disarm()
      notifyReminderStartFailed(event, options)
    },
    clear: () => {
      disarm()
      clearReminderStartFailed(event)
    },
  }
}
