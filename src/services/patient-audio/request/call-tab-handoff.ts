import { MIC_PERMISSION_SOURCE, TAB_CAPTURE_OUTCOME } from '@/config/analytics/values'
import {
  awaitCallTab,
  BROWSER_EXTENSION_CAPABILITY,
  cancelAwaitCallTab,
  canExtension,
  setAwaitingCallState,
} from '@/services/browser-extension'
import {
  MIC_PERMISSION_RESULT,
  noteMicPermissionError,
  readMicPermissionState,
  reportMicPermissionResult,
  tryOpenMicrophone,
} from '@/services/microphone'
import { captureCallTabViaExtension } from '../capture/call-tab'
import { releasePatientCapture } from '../capture/capture-registry'
import { PATIENT_AUDIO_RESULT } from '../records'
import { changeRequest, useRequestStore, type OpenRequest } from './open-request'

/** Without any question, when the clinician has clicked on the extension in the call before. */
export async function takeCallTabAtOnce({ visitId, signal, answer }: OpenRequest): Promise<boolean> {
  if (!(await canExtension(BROWSER_EXTENSION_CAPABILITY.TAB_CAPTURE))) return false
  const outcome = TAB_CAPTURE_OUTCOME.FELL_BACK_TO_PICKER
  const { status } = await captureCallTabViaExtension(visitId, outcome, signal)
  if (status === 'captured') answer(PATIENT_AUDIO_RESULT.SHARED)
  return status === 'captured'
}

/** The next click on the extension in the call's tab gives that tab to this page. False when it will not. */
export async function waitForCallTab(request: OpenRequest): Promise<boolean> {
  const { dialog, signal } = request
  if (signal.aborted || !(await canExtension(BROWSER_EXTENSION_CAPABILITY.CALL_TAB_HANDOFF))) return false
  if ((await readMicPermissionState()) !== 'granted') {
    await askForMicrophone()
    // Whoever came back from the call for that question has clicked there by now.
    if (await takeCallTabAtOnce(request)) return true
  }
  const waitingSince = Date.now()
  const call = await awaitCallTab().catch(() => null)
  if (!call) return false
  // Meanwhile the clinician may have gone another way.
  const current = useRequestStore.getState().request
  if (signal.aborted || current?.dialog !== dialog || current.isCapturing) {
    cancelAwaitCallTab()
    return false
  }
  signal.addEventListener('abort', cancelAwaitCallTab)
  setAwaitingCallState(call.callDetected, call.platform)
  changeRequest(request, { dialog: 'extensionWait', failure: null, waitingSince })
  return true
}

/** The browser's own question comes now: once the clinician is in the call, nobody would see it. */
async function askForMicrophone() {
  const attempt = await tryOpenMicrophone()
  const source = MIC_PERMISSION_SOURCE.PERMISSION_CHECK
  if (attempt.isOpen) reportMicPermissionResult(MIC_PERMISSION_RESULT.GRANTED, source)
  else noteMicPermissionError(attempt.error, source)
}

/** The clinician has clicked on the extension in the call. After a failure, the next click is for this page again. */
export async function takeCallTab(request: OpenRequest) {
  const { visitId, signal, answer } = request
  changeRequest(request, { isCapturing: true, hasCallTabFailed: false })
  const { status } = await captureCallTabViaExtension(visitId, TAB_CAPTURE_OUTCOME.FAILED, signal)
  const isStillWaiting = !signal.aborted && useRequestStore.getState().request?.dialog === 'extensionWait'
  changeRequest(request, { isCapturing: false })
  if (status === 'failed') {
    if (isStillWaiting && !(await waitForCallTab(request))) shareTabInstead(request)
    // The page asks for another click only now: before, the extension didn't take it for this page.
    changeRequest(request, { hasCallTabFailed: true })
  } else if (isStillWaiting) {
    // The call is this page's: until the session records, the extension shows in the call that it starts.
    signal.removeEventListener('abort', cancelAwaitCallTab)
    answer(PATIENT_AUDIO_RESULT.SHARED)
  } else if (!signal.aborted) releasePatientCapture(visitId)
}

export function shareTabInstead(request: OpenRequest) {
  cancelAwaitCallTab()
  changeRequest(request, { dialog: 'share', failure: null })
}
