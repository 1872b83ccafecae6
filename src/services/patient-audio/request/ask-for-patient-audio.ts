import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { HEADSET_WARNING_MOMENT } from '@/config/analytics/values'
import { headsetLabelOf, micLabelStore } from '@/services/active-microphone'
import { useUiStore } from '@/services/layout'
import { detectBrowser } from '@/services/microphone'
import { isDesktopOs } from '@/utils/client-environment'
import { detectCaptureMode } from '../capture/capture-mode'
import { adoptPendingCapture } from '../capture/pending-capture'
import { shareMeetingTabForVisit } from '../capture/share-meeting-tab'
import { switchToSpeakerMode } from '../capture/speaker-mode'
import { warnOfHeadset } from '../notices'
import {
  PATIENT_AUDIO_RESULT,
  PATIENT_CAPTURE_KIND,
  SHARE_FAILURE,
  type PatientAudioResult,
} from '../records'
import { takeCallTabAtOnce, waitForCallTab } from './call-tab-handoff'
import { cancelOpenRequest, changeRequest, openRequest, type OpenRequest } from './open-request'

const hasHiddenInstructions = () => useUiStore.getState().hasHiddenMeetingShareInstructions

/** Finds out how a visit's patient is heard, with as few questions as the browser and the clinician allow. */
export async function askForPatientAudio(
  visitId: number,
  { unattended = false }: { unattended?: boolean } = {},
): Promise<PatientAudioResult> {
  if (unattended) {
    // Sharing a tab for a session that still asks would take this one's call away.
    cancelOpenRequest()
    return adoptPendingCapture(visitId) ? PATIENT_AUDIO_RESULT.SHARED : PATIENT_AUDIO_RESULT.CANCELLED
  }
  const request = openRequest(visitId)
  const mode = detectCaptureMode()
  if (mode === PATIENT_CAPTURE_KIND.MEETING_TAB) await askForTab(request)
  else if (mode === PATIENT_CAPTURE_KIND.SPEAKERS) askForSpeakers(request)
  else {
    track(ANALYTICS_EVENT.TELEHEALTH_BROWSER_UNSUPPORTED, { browser: detectBrowser() })
    changeRequest(request, { dialog: 'computerRequired' })
  }
  return request.answered
}

async function askForTab(request: OpenRequest) {
  if (await takeCallTabAtOnce(request)) return
  if (await waitForCallTab(request)) return
  if (request.signal.aborted) return
  track(ANALYTICS_EVENT.TELEHEALTH_SHARE_PROMPTED, { visit_id: request.visitId })
  if (hasHiddenInstructions()) await shareTab(request)
  else changeRequest(request, { dialog: firstDialog('share') })
}

function askForSpeakers(request: OpenRequest) {
  if (!hasHiddenInstructions()) {
    changeRequest(request, { dialog: firstDialog('speakerMode') })
    return
  }
  const headset = headsetLabelOf(micLabelStore.getSnapshot())
  if (headset) warnOfHeadset(headset, HEADSET_WARNING_MOMENT.START)
  startInSpeakerMode(request)
}

/** Where there is a desktop application, it is offered first. */
const firstDialog = (browserDialog: 'share' | 'speakerMode') => (isDesktopOs() ? 'choice' : browserDialog)

/** The browser's answer is final only when it is a tab with sound. */
export async function shareTab(request: OpenRequest) {
  changeRequest(request, { isCapturing: true })
  const failure = await shareMeetingTabForVisit(request.visitId, request.signal)
  if (!failure) {
    request.answer(PATIENT_AUDIO_RESULT.SHARED)
    return
  }
  // Nobody has pressed anything yet that could have failed.
  const isNoFault = failure === SHARE_FAILURE.NEEDS_GESTURE && request.dialog === null
  changeRequest(request, { dialog: 'share', failure: isNoFault ? null : failure, isCapturing: false })
}

export function startInSpeakerMode(request: OpenRequest) {
  // A question that has been answered can still be clicked while it fades out.
  if (request.signal.aborted) return
  switchToSpeakerMode(request.visitId)
  request.answer(PATIENT_AUDIO_RESULT.SPEAKER_MODE)
}

export const stayInBrowser = (request: OpenRequest) =>
  changeRequest(request, {
    dialog: detectCaptureMode() === PATIENT_CAPTURE_KIND.SPEAKERS ? 'speakerMode' : 'share',
    failure: null,
  })

export const goBackToChoice = (request: OpenRequest) =>
  changeRequest(request, { dialog: 'choice', failure: null })
