export { listMicrophones, type DeviceList } from './list-microphones'
export {
  hasMicPermissionBeenGranted,
  lastMicPermissionCause,
  MIC_PERMISSION_RESULT,
  noteMicPermissionError,
  onMicPermissionGranted,
  reportMicPermissionResult,
  reportMicPermissionState,
} from './permission-memory'
export {
  BROWSER,
  detectBrowser,
  getMicPermissionGuidance,
  MIC_PERMISSION_ACTION,
  MIC_PERMISSION_CAUSE,
  type MicPermissionAction,
  type MicPermissionCause,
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
