import { BROWSER, detectBrowser } from '@/services/microphone'
import { isMobileDevice } from '@/utils/client-environment'
import { PATIENT_CAPTURE_KIND, type PatientCaptureKind } from '../records'

const BROWSERS_THAT_SHARE_TAB_AUDIO = new Set<string>([BROWSER.CHROME, BROWSER.EDGE])

/** The best that this browser can do to hear a patient who is in a call. */
export function detectCaptureMode(): PatientCaptureKind {
  const canShare = 'mediaDevices' in navigator && 'getDisplayMedia' in navigator.mediaDevices
  if (isMobileDevice() || !canShare) return PATIENT_CAPTURE_KIND.NONE
  return BROWSERS_THAT_SHARE_TAB_AUDIO.has(detectBrowser())
    ? PATIENT_CAPTURE_KIND.MEETING_TAB
    : PATIENT_CAPTURE_KIND.SPEAKERS
}
