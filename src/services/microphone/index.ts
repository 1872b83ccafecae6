export {
  hasMicPermissionBeenGranted,
  lastMicPermissionCause,
  MIC_PERMISSION_RESULT,
  noteMicPermissionError,
  onMicPermissionGranted,
  rememberMicPermissionCause,
  reportMicPermissionResult,
  reportMicPermissionState,
  resetMicPermissionMemory,
  type MicPermissionResult,
} from './permission-memory'
export {
  BROWSER,
  detectBrowser,
  getMicPermissionGuidance,
  MIC_PERMISSION_ACTION,
  MIC_PERMISSION_CAUSE,
  MIC_PERMISSION_STEPS,
  micPermissionCause,
  type Browser,
  type MicPermissionAction,
  type MicPermissionCause,
  type MicPermissionGuidance,
  type MicPermissionSteps,
} from './refusal-guidance'
export {
  reloadToAskForMic,
  reportMicNoticeShown,
  reportMicRecovered,
  reportMicRecoveryAfterReload,
  type MicNoticeTrigger,
} from './recovery-report'
export { checkMicBeforeStart, useBlockedStartStore } from './blocked-start'
export { probeMicOnVisitOpen, readMicPermissionState, tryOpenMicrophone } from './probe-microphone'
export { watchMicPermission } from './watch-permission'
