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
  /** Asked after a refusal: the clinician's role may be another one since this page has read it. */
  mayRecord: () => Promise<boolean>
  waitUntilRecording: () => Promise<BackgroundStartFailure | null>
  discard: (visitId: number) => Promise<void>
}

/** The clinician reads the outcome in the call. Whatever was begun before a failure is taken back for the next try. */
export async function startInBackground(steps: BackgroundStart): Promise<BackgroundStartOutcome> {
  const reason = await runSteps(steps).catch(async () => {
    steps.call?.release()
    const { START_FAILED, MAY_NOT_RECORD } = BACKGROUND_START_FAILURE
    return (await steps.mayRecord()) ? START_FAILED : MAY_NOT_RECORD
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
