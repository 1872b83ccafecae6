import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { detectBrowser } from '@/services/microphone'
import { captureSpeakers } from './capture-registry'

/** The microphone hears the patient, too. */
export function switchToSpeakerMode(visitId: number) {
  captureSpeakers(visitId)
  track(ANALYTICS_EVENT.TELEHEALTH_SPEAKER_MODE_STARTED, { browser: detectBrowser() })
}
