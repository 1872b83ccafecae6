import { BACKGROUND_START_FAILURE } from '@/services/browser-extension/constants'
import type { BackgroundStartFailure } from '@/services/browser-extension/types'

const ASKED_IN_FRONT: readonly BackgroundStartFailure[] = [
  BACKGROUND_START_FAILURE.MIC_NOT_ALLOWED,
  BACKGROUND_START_FAILURE.SESSION_ELSEWHERE,
]

/** The start goes on in a page that comes forward: only there can the clinician be asked. */
export const isAskedInFront = (reason: BackgroundStartFailure) => ASKED_IN_FRONT.includes(reason)
