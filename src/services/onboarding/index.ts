export { useOnboardingFinishedReport } from './finished-report'
export { useRecordFirstMicrophoneGrant } from './first-microphone-grant'
export { MIC_PERMISSION_STATE, useDesktopMicrophoneGate, type MicPermissionState } from './microphone-gate'
