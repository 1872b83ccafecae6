import { useEffect } from 'react'
import { useLiveVisitStore } from '@/services/live-session'
import { dismissInAppNotification, SESSION_ALERT_TYPE, useInAppNotifications } from '@/services/notifications'
import { transcriptionEngine } from '@/services/transcription'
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

  const isSilenceTold = useInAppNotifications().some(
    (notification) =>
      notification.kind === 'session' && notification.notificationType === SESSION_ALERT_TYPE.sessionNoAudio,
  )
  useEffect(() => {
    if (!isSilenceTold) return undefined
    return transcriptionEngine.on('inputLevel', (level) => {
      if (level >= AUDIBLE_LEVEL) dismissInAppNotification(SESSION_ALERT_TYPE.sessionNoAudio)
    })
  }, [isSilenceTold])
}
