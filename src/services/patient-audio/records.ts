import type { CallPlatform } from '@/services/browser-extension'

/** How the remote party of a call held in this browser reaches the recording. */
export const PATIENT_CAPTURE_KIND = {
  /** The sound of the tab that holds the call. */
  MEETING_TAB: 'meetingTab',
  /** The call plays through the loudspeakers, and the microphone hears it. */
  SPEAKERS: 'speakers',
  /** The patient can't be heard on this device. */
  NONE: 'none',
} as const
export type PatientCaptureKind = (typeof PATIENT_CAPTURE_KIND)[keyof typeof PATIENT_CAPTURE_KIND]

/** What is open for a captured tab. */
export interface TabSound {
  stream: MediaStream
  /** Plays the stream: a tab that the extension hands over falls silent for the clinician. */
  playback?: AudioContext
}

export interface CallTabSound extends Required<TabSound> {
  platform: CallPlatform | null
}

export type PatientCapture =
  | ({ visitId: number; kind: typeof PATIENT_CAPTURE_KIND.MEETING_TAB } & TabSound)
  | { visitId: number; kind: typeof PATIENT_CAPTURE_KIND.SPEAKERS }

/** The call's tab that the extension handed over for a visit. */
export interface CallTabCaptureRecord {
  platform: CallPlatform | null
  tabClosed: boolean
}

/** How the clinician, or the browser alone, answered where the patient's voice comes from. */
export const PATIENT_AUDIO_RESULT = {
  SHARED: 'shared',
  SPEAKER_MODE: 'speakerMode',
  CANCELLED: 'cancelled',
} as const
export type PatientAudioResult = (typeof PATIENT_AUDIO_RESULT)[keyof typeof PATIENT_AUDIO_RESULT]

export const SHARE_FAILURE = {
  DISMISSED: 'dismissed',
  NO_TAB_AUDIO: 'noTabAudio',
  NOT_A_TAB: 'notATab',
  /** Browsers open their share picker only right after a click. */
  NEEDS_GESTURE: 'needsGesture',
} as const
export type ShareFailure = (typeof SHARE_FAILURE)[keyof typeof SHARE_FAILURE]

export const CALL_CAPTURE_FAILURE = {
  UNAVAILABLE: 'unavailable',
  /** The browser plays no sound on this page before a click. */
  AUDIO_BLOCKED: 'audio-blocked',
} as const
export type CallCaptureFailure = (typeof CALL_CAPTURE_FAILURE)[keyof typeof CALL_CAPTURE_FAILURE]
