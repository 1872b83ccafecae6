import { EXTENSION_ALERT, offerAlertToExtension } from '@/services/browser-extension'
import { playInterruptionAlertSound } from '@/services/notifications'
import { raiseTabSignal, TAB_SIGNAL_OF_CATEGORY } from '@/services/tab-indicators'
import type { TranscriptionInterruptionReason } from '@/services/transcription'
import { INTERRUPTION_REASON, interruptionCategory, type InterruptionReason } from '@/services/visits/records'
import { SOURCE } from '@desktop/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { trackRecordingInterrupted } from '../visit-changes/recording-reports'

interface EngineInterruption {
  reason: TranscriptionInterruptionReason
  micAccessDenied: boolean
}

/** The page knows more than the engine about why a recording stopped. */
function recordedReason({ reason, micAccessDenied }: EngineInterruption): InterruptionReason {
  if (micAccessDenied) return INTERRUPTION_REASON.MIC_PERMISSION_DENIED
  return navigator.onLine ? reason : INTERRUPTION_REASON.OFFLINE
}

/** The recording has stopped by itself. The clinician hears of it once, until it goes on. */
export function interruptRecording(interruption: EngineInterruption) {
  const reason = recordedReason(interruption)
  if (!getLiveVisitState().markInterrupted(reason, interruption.micAccessDenied)) return
  offerAlertToExtension({ kind: EXTENSION_ALERT.RECORDING_INTERRUPTED, at: Date.now() })
  playInterruptionAlertSound()
  raiseTabSignal(TAB_SIGNAL_OF_CATEGORY[interruptionCategory(reason)])
  trackRecordingInterrupted(reason, SOURCE.APP)
}
