import { useNavigate } from '@tanstack/react-router'
import { newestOf } from '@/config/queries/read-now'
import {
  BACKGROUND_START_FAILURE,
  BROWSER_EXTENSION_CAPABILITY,
  canExtension,
  postBackgroundStartResult,
  type BackgroundStartFailure,
} from '@/services/browser-extension'
import { readMicPermissionState } from '@/services/microphone'
import {
  CALL_CAPTURE_FAILURE,
  captureCallTabViaExtension,
  releasePendingCapture,
} from '@/services/patient-audio'
import { mayRecordSessions } from '@/services/teams/records'
import { transcriptionEngine } from '@/services/transcription'
import { userQueries } from '@/services/users'
import { VISIT_TYPE, type VisitType } from '@/services/visits/records'
import { hearOfCall } from '../calls/after-call'
import { useEndSessionIfClosed } from '../end/end-closed-session'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { areLastWordsLate } from '../end/ending'
import { findActiveVisit } from '../start/active-session'
import { useDiscardVisit } from '../start/discard-visit'
import { useStartNow } from '../start/instant-session'
import { isSessionStartPending, withSessionStartPending } from '../start/session-start-pending'
import { startInBackground, type BackgroundStart } from './background-start'
import { waitUntilRecording } from './wait-until-recording'

/** Starts sessions while the clinician stays in the call. The extension gets one answer for each request. */
export function useBackgroundSessions() {
  const startNow = useStartNow()
  const discard = useDiscardStartedSession()
  const endSessionIfClosed = useEndSessionIfClosed()

  /** One at a time, from the first step on: a second one must not take the first one's call away. */
  async function answerStart(requestId: string, steps: BackgroundStart) {
    hearOfCall('another session')
    // The page comes forward, and goes on with this start as soon as it can, or asks whether it shall.
    if (await areLastWordsLate()) return refuse(requestId, BACKGROUND_START_FAILURE.SESSION_ELSEWHERE)
    await endSessionIfClosed()
    if (hasLiveVisit()) return refuse(requestId, BACKGROUND_START_FAILURE.SESSION_BUSY)
    // It may wait for an answer that nobody sees behind the call.
    if (isSessionStartPending()) return refuse(requestId, BACKGROUND_START_FAILURE.SESSION_ELSEWHERE)
    const outcome = await withSessionStartPending(() => startInBackground(steps))
    return postBackgroundStartResult(requestId, outcome)
  }

  const stepsFor = (visitType: VisitType): BackgroundStart => ({
    isSessionOpenElsewhere: async () => (await findActiveVisit()) !== null,
    isMicrophoneAllowed: async () => (await readMicPermissionState()) === 'granted',
    start: async () => (await startNow({ visitType }, { unattended: true }))?.id ?? null,
    mayRecord,
    waitUntilRecording,
    discard,
  })
  const call = {
    canCapture: () => canExtension(BROWSER_EXTENSION_CAPABILITY.TAB_CAPTURE),
    capture: captureCall,
    release: releasePendingCapture,
  }
  return {
    startFromCall: (requestId: string) =>
      answerStart(requestId, { ...stepsFor(VISIT_TYPE.Telehealth), call }),
    startWithoutCall: (requestId: string, visitType: VisitType) =>
      answerStart(requestId, stepsFor(visitType)),
  }
}

const refuse = (requestId: string, reason: BackgroundStartFailure) =>
  postBackgroundStartResult(requestId, { status: 'failed', reason })

/** The refusal of a request has had the user read anew. */
async function mayRecord() {
  const user = await newestOf(userQueries.me)
  return user === undefined || mayRecordSessions(user)
}

async function captureCall(): Promise<BackgroundStartFailure | null> {
  const capture = await captureCallTabViaExtension(null)
  if (capture.status === 'captured') return null
  return capture.reason === CALL_CAPTURE_FAILURE.AUDIO_BLOCKED
    ? BACKGROUND_START_FAILURE.AUDIO_BLOCKED
    : BACKGROUND_START_FAILURE.CAPTURE_FAILED
}

function useDiscardStartedSession() {
  const discardVisit = useDiscardVisit()
  const navigate = useNavigate()
  return async (visitId: number) => {
    // The clinician may have gone on to another visit meanwhile.
    const isStillOpen = getLiveVisitState().visitId === visitId
    if (isStillOpen) await transcriptionEngine.stop({ dropBacklog: true })
    discardVisit(visitId)
    if (!isStillOpen) return
    getLiveVisitState().resetVisit()
    void navigate({ to: '/' })
  }
}
