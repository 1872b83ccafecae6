import { pause, type Clock } from '@/utils/waiting'
import { classifyMicError, isMicPermissionDenied } from '../failures'
import type { OpenMicrophone } from './open-microphone'

/** About ten seconds: long enough to plug a headset in again. */
const MIC_REACQUIRE_DELAYS_MS = [150, 400, 1_000, 1_500, 2_000, 2_500, 2_500]

/** Tries at once and after every wait, until a microphone opens or the user refuses. Null when none did. */
export async function reacquireMicrophone(
  open: () => Promise<OpenMicrophone>,
  signal: AbortSignal,
  clock: Clock,
): Promise<OpenMicrophone | null> {
  for (const waitMs of [0, ...MIC_REACQUIRE_DELAYS_MS]) {
    if (waitMs > 0) await pause(waitMs, clock)
    if (signal.aborted) return null
    try {
      return await open()
    } catch (failure) {
      if (isMicPermissionDenied(classifyMicError(failure))) return null
    }
  }
  return null
}
