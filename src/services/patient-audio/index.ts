export {
  createPatientAudioSource,
  getPatientCapture,
  hadPatientCapture,
  hasCallTabCapture,
  onPatientAudioEnded,
  releasePatientCapture,
  useCallTabCapture,
  useIsSpeakerMode,
  wasSharedViaPicker,
} from './capture-registry'
export { captureCallTabViaExtension } from './call-tab'
export { adoptPendingCapture, releasePendingCapture } from './pending-capture'
export { PatientAudioContext, useRequestPatientAudio } from './request-patient-audio'
export {
  askForPatientAudio,
  goBackToChoice,
  shareTab,
  startInSpeakerMode,
  stayInBrowser,
} from './ask-for-patient-audio'
export { useRequestStore, type OpenRequest } from './open-request'
export { dismissHeadsetWarning, tellPatientAudioEnded, warnOfHeadset } from './notices'
export * from './records'
export { buildInstallSteps, EXTENSION_INSTALL_STEP, type ExtensionInstallStep } from './handoff-steps'
export { shareTabInstead, takeCallTab, waitForCallTab } from './call-tab-handoff'
