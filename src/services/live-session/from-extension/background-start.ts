import {
  BACKGROUND_START_FAILURE,
  type BackgroundStartFailure,
  type BackgroundStartOutcome,
} from '@/services/browser-extension'

/** The steps of a start that nobody watches. Those that may fail tell why, or null. */
export interface BackgroundStart {
  /** In another window or on another device, or left open long ago: the clinician has to decide about it. */
  isSessionOpenElsewhere: () => Promise<boolean>
  isMicrophoneAllowed: () => Promise<boolean>
  /** The sound of the call's tab, taken before there is a visit for it. */
  call?: {
    canCapture: () => Promise<boolean>
    capture: () => Promise<BackgroundStartFailure | null>
    release: () => void
  }
  /** The started visit; null when it was not started. */
  start: () => Promise<number | null>
  waitUntilRecording: () => Promise<BackgroundStartFailure | null>
  discard: (visitId: number) => Promise<void>
}

/** The clinician reads the outcome in the call. Whatever was begun before a failure is taken back for the next try. */
export async function startInBackground(steps: BackgroundStart): Promise<BackgroundStartOutcome> {
  const reason = await runSteps(steps).catch(() => {
    steps.call?.release()
    return BACKGROUND_START_FAILURE.START_FAILED
  })
  return reason ? { status: 'failed', reason } : { status: 'started' }
}

async function runSteps({ call, ...steps }: BackgroundStart): Promise<BackgroundStartFailure | null> {
  if (await steps.isSessionOpenElsewhere()) return BACKGROUND_START_FAILURE.SESSION_ELSEWHERE
  if ((await call?.canCapture()) === false) return BACKGROUND_START_FAILURE.NO_TAB_CAPTURE
  if (!(await steps.isMicrophoneAllowed())) return BACKGROUND_START_FAILURE.MIC_NOT_ALLOWED
  const captureFailure = await call?.capture()
  if (captureFailure) return captureFailure

  const visitId = await steps.start()
  if (visitId === null) {
    call?.release()
    return BACKGROUND_START_FAILURE.START_FAILED
  }
  const problem = await steps.waitUntilRecording()
  if (problem) await steps.discard(visitId)
  return problem
}
