import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import {
  EXTENSION_FEATURE,
  TAB_CAPTURE_FAILURE,
  TAB_CAPTURE_OUTCOME,
  type TabCaptureFailure,
  type TabCaptureOutcome,
} from '@/config/analytics/values'
import { requestCallTabCapture } from '@/services/browser-extension'
import { hasLiveAudio, stopMediaStream } from '@/utils/media-stream'
import { withTimeLimit } from '@/utils/waiting'
import { captureCallTab, closeTabSound } from './capture-registry'
import { holdPendingCapture } from './pending-capture'
import { CALL_CAPTURE_FAILURE, type CallCaptureFailure, type CallTabSound } from '../records'
import { playCallOn, playTabSound } from './tab-playback'

const TAB_STREAM_LIMIT_MS = 10_000

type Capture = { status: 'captured' } | { status: 'failed'; reason: CallCaptureFailure }

/**
 * Takes the sound of the call's tab from the extension. Without a visit it is held for the one that is about to be
 * made. `outcome` is what a failure means for the clinician. A tab that comes after the signal's end is let go.
 */
export async function captureCallTabViaExtension(
  visitId: number | null,
  outcome: TabCaptureOutcome = TAB_CAPTURE_OUTCOME.FAILED,
  signal?: AbortSignal,
): Promise<Capture> {
  const visit = visitId === null ? {} : { visit_id: visitId }
  const sound = await openCallTab()
  if (typeof sound === 'string') {
    track(ANALYTICS_EVENT.EXTENSION_TAB_CAPTURE_RESULT, { outcome, reason: sound, ...visit })
    const isBlocked = sound === TAB_CAPTURE_FAILURE.AUDIO_BLOCKED
    return failed(isBlocked ? CALL_CAPTURE_FAILURE.AUDIO_BLOCKED : CALL_CAPTURE_FAILURE.UNAVAILABLE)
  }
  if (signal?.aborted) {
    closeTabSound(sound)
    return failed(CALL_CAPTURE_FAILURE.UNAVAILABLE)
  }
  if (visitId === null) holdPendingCapture(sound)
  else captureCallTab(visitId, sound)
  track(ANALYTICS_EVENT.EXTENSION_FEATURE_USED, { feature: EXTENSION_FEATURE.TAB_CAPTURE })
  track(ANALYTICS_EVENT.EXTENSION_TAB_CAPTURE_RESULT, { outcome: TAB_CAPTURE_OUTCOME.SUCCEEDED, ...visit })
  return { status: 'captured' }
}

const failed = (reason: CallCaptureFailure): Capture => ({ status: 'failed', reason })

/** Leaves nothing open when it fails. */
async function openCallTab(): Promise<CallTabSound | TabCaptureFailure> {
  const reply = await requestCallTabCapture().catch(() => null)
  if (!reply) return TAB_CAPTURE_FAILURE.NO_RESPONSE
  if (reply.status === 'unavailable') return reply.reason
  // Before the sound is there: a later choice may be told meanwhile.
  void playCallOn(reply.output).catch(() => {})
  const stream = await openTabStream(reply.streamId).catch(() => null)
  if (!stream) return TAB_CAPTURE_FAILURE.STREAM_REFUSED
  const playback = hasLiveAudio(stream) ? await playTabSound(stream) : TAB_CAPTURE_FAILURE.NO_LIVE_AUDIO
  if (typeof playback !== 'string') return { platform: reply.platform, stream, playback }
  stopMediaStream(stream)
  return playback
}

/** Chromium's own way to say which tab; the types of the platform don't know it. */
interface TabConstraints extends MediaTrackConstraints {
  mandatory: { chromeMediaSource: 'tab'; chromeMediaSourceId: string }
}

/** A browser that never answers must not hold up the session's start; a sound that comes too late is let go. */
export async function openTabStream(
  streamId: string,
  devices: Pick<MediaDevices, 'getUserMedia'> = navigator.mediaDevices,
) {
  const audio: TabConstraints = {
    mandatory: { chromeMediaSource: 'tab', chromeMediaSourceId: streamId },
  }
  const opening = devices.getUserMedia({ audio })
  try {
    return await withTimeLimit(opening, TAB_STREAM_LIMIT_MS, 'The call tab gave no sound.')
  } catch (error) {
    void opening.then(stopMediaStream, () => {})
    throw error
  }
}
