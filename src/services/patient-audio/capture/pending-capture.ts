import { onSignedOut } from '@/services/auth'
import { hasLiveAudio } from '@/utils/media-stream'
import { captureCallTab, closeTabSound } from './capture-registry'
import type { CallTabSound } from '../records'

/** A call's tab that was captured before its visit exists. */
let pending: CallTabSound | null = null

export function holdPendingCapture(capture: CallTabSound) {
  releasePendingCapture()
  pending = capture
}

export function releasePendingCapture() {
  if (pending) closeTabSound(pending)
  pending = null
}
onSignedOut(releasePendingCapture)

/** False when nothing is held, or the call has ended meanwhile. */
export function adoptPendingCapture(visitId: number): boolean {
  if (!pending || !hasLiveAudio(pending.stream)) {
    releasePendingCapture()
    return false
  }
  captureCallTab(visitId, pending)
  pending = null
  return true
}
