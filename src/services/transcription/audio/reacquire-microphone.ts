import { type Clock, pause } from '../clock'
import { classifyMicError, type EngineFailure, isMicPermissionDenied, toError } from '../failures'
import { hasLiveAudio, stopMediaStream } from './open-microphone'

/** About ten seconds: long enough to plug a headset in again. */
export const MIC_REACQUIRE_DELAYS_MS = [150, 400, 1_000, 1_500, 2_000, 2_500, 2_500]

type Reacquisition =
  | { status: 'acquired'; stream: MediaStream }
  | { status: 'cancelled' }
  | { status: 'failed'; error: EngineFailure }

/** Tries at once and after every wait, until a live microphone opens or the user refuses. */
export async function reacquireMicrophone(
  open: () => Promise<MediaStream>,
  waitsMs: readonly number[],
  isCancelled: () => boolean,
  clock: Clock,
): Promise<Reacquisition> {
  let error: EngineFailure = new Error('Microphone re-acquisition failed')
  for (const waitMs of [0, ...waitsMs]) {
    if (waitMs > 0) await pause(clock, waitMs)
    if (isCancelled()) return { status: 'cancelled' }
    try {
      const stream = await open()
      if (hasLiveAudio(stream)) return { status: 'acquired', stream }
      stopMediaStream(stream)
      error = new Error('Microphone track was already ended on acquisition')
    } catch (failure) {
      error = classifyMicError(failure) ?? toError(failure)
      if (isMicPermissionDenied(error)) break
    }
  }
  return { status: 'failed', error }
}
