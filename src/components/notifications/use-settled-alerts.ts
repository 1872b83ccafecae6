import { useEffect, useEffectEvent } from 'react'
import { useLiveVisitStore } from '@/services/live-session'
import {
  dismissInAppNotification,
  SESSION_ALERT_TYPE,
  useInAppNotifications,
  type SessionAlertType,
} from '@/services/notifications'
import { transcriptionEngine, type EngineEvents } from '@/services/transcription'
import { isAlertSettled } from './settled-alerts'

/** Of the microphone's peak: somebody speaks, or at least it is on. */
const AUDIBLE_LEVEL = 0.01

/** Takes the cards away whose reason is over. */
export function useSettledAlerts() {
  useEffect(
    () =>
      useLiveVisitStore.subscribe((now, before) => {
        for (const type of Object.values(SESSION_ALERT_TYPE)) {
          if (isAlertSettled(type, now, before)) dismissInAppNotification(type)
        }
      }),
    [],
  )

  useSettledBy(SESSION_ALERT_TYPE.sessionNoAudio, 'inputLevel', (level) => level >= AUDIBLE_LEVEL)
  useSettledBy(SESSION_ALERT_TYPE.sessionNoWords, 'turn')
}

/** What is heard ends the reason of some cards. */
function useSettledBy<Name extends keyof EngineEvents>(
  type: SessionAlertType,
  event: Name,
  settles: (detail: EngineEvents[Name]) => boolean = () => true,
) {
  const isTold = useInAppNotifications().some(
    (notification) => notification.kind === 'session' && notification.notificationType === type,
  )
  const hear = useEffectEvent((detail: EngineEvents[Name]) => {
    if (settles(detail)) dismissInAppNotification(type)
  })
  useEffect(
    () => (isTold ? transcriptionEngine.on(event, (detail) => hear(detail)) : undefined),
    [isTold, event],
  )
}
