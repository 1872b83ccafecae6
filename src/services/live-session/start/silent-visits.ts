import { onSignedOut } from '@/services/auth'
import { clearReminderStartFailed, startFailedNotificationKey } from '@/services/notifications'
import type { Visit } from '@/services/visits/records'
import type { CardCalendarEvent } from '@desktop/bridge-records'
import { useLiveVisitStore } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { questionAnswered, tellStartFailed } from './question-notice'

type SilentVisit = Pick<Visit, 'id' | 'visitType' | 'name'>

/** Made of calendar events, and still without a microphone. */
const silentVisits = new Map<string, SilentVisit>()
onSignedOut(() => silentVisits.clear())

/** The open session page says what is wrong with the microphone, but the clinician may look at the meeting. */
export function callBackUntilRecorded(event: CardCalendarEvent, visit: SilentVisit) {
  const key = startFailedNotificationKey(event)
  silentVisits.set(key, visit)
  tellStartFailed(event)
  const unsubscribe = useLiveVisitStore.subscribe(() => {
    if (!hasLiveVisit(visit.id)) return
    unsubscribe()
    silentVisits.delete(key)
    clearReminderStartFailed(event)
    questionAnswered()
  })
}

/** The visit with which another start of the event goes on. If that fails, the next one makes a new visit. */
export function takeSilentVisit(event: CardCalendarEvent) {
  const key = startFailedNotificationKey(event)
  const visit = silentVisits.get(key)
  silentVisits.delete(key)
  return visit
}
