export * from './records'
export {
  dismissHeadsetWarning,
  dismissPatientAudioEnded,
  tellPatientAudioEnded,
  warnOfHeadset,
} from './notices'

export {
  createPatientAudioSource,
  getCallTabCapture,
  getPatientCapture,
  hadPatientCapture,
  onPatientAudioEnded,
  releasePatientCapture,
  useCallTabCapture,
  useHasPatientCapture,
  useIsSpeakerMode,
  wasSharedViaPicker,
} from './capture/capture-registry'
export { captureCallTabViaExtension } from './capture/call-tab'
export { playCallOn } from './capture/tab-playback'
export { releasePendingCapture } from './capture/pending-capture'

export { PatientAudioContext, useRequestPatientAudio } from './request/request-patient-audio'
export {
  askForPatientAudio,
  goBackToChoice,
  shareTab,
  startInSpeakerMode,
  stayInBrowser,
} from './request/ask-for-patient-audio'
export { shareTabInstead, takeCallTab, waitForCallTab } from './request/call-tab-handoff'
export { buildInstallSteps, EXTENSION_INSTALL_STEP, type ExtensionInstallStep } from './request/handoff-steps'
export { cancelOpenRequest, useRequestStore, type OpenRequest } from './request/open-request'
