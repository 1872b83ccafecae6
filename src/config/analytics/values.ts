// The words that event properties choose from.

export const DESKTOP_DOWNLOAD_SOURCE = {
  SESSION_END: 'session_end',
  SIDEBAR: 'sidebar',
  TELEHEALTH_PITCH: 'telehealth_pitch',
} as const
/**
 * Becomes `'session_end' | 'sidebar' | 'telehealth_pitch'`. Without `as const` on the table the
 * values would widen and this would be plain `string`.
 */
export type DesktopDownloadSource = ValueOf<typeof DESKTOP_DOWNLOAD_SOURCE>

/**
 * The keys are for the code; the values are what an event carries. Renaming a key is harmless to
 * reports, changing a value splits them into old and new words.
 */
export const MIC_PERMISSION_SOURCE = {
  DESKTOP_GATE: 'desktop_gate',
  PERMISSION_CHECK: 'permission_check',
  RECORDING: 'recording',
} as const
export type MicPermissionSource = ValueOf<typeof MIC_PERMISSION_SOURCE>

/**
 * With a single entry the type is the literal `'session_end'`. The same word stands in other
 * tables, and since types compare by value, it fits each of them.
 */
export const CALENDAR_OFFER_ENTRY_POINT = { SESSION_END: 'session_end' } as const
export type CalendarOfferEntryPoint = ValueOf<typeof CALENDAR_OFFER_ENTRY_POINT>

export const DESKTOP_OFFER_ENTRY_POINT = { SESSION_END: 'session_end' } as const
export type DesktopOfferEntryPoint = ValueOf<typeof DESKTOP_OFFER_ENTRY_POINT>

export const CAPTURE_MODE = { LIVE: 'live', UPLOAD: 'upload' } as const
export type CaptureMode = ValueOf<typeof CAPTURE_MODE>

export const UPLOAD_REJECTION_REASON = {
  FORMAT: 'format',
  SIZE: 'size',
  DURATION: 'duration',
  VIDEO: 'video',
  UNREADABLE: 'unreadable',
  FUTURE_DATE: 'future_date',
} as const
export type UploadRejectionReason = ValueOf<typeof UPLOAD_REJECTION_REASON>

export const CHAT_SUGGESTED_ACTION = {
  OPEN_PATIENT_CHAT: 'open_patient_chat',
  CONNECT: 'connect',
  SHARE_DRIVE_FILES: 'share_drive_files',
} as const
export type ChatSuggestedAction = ValueOf<typeof CHAT_SUGGESTED_ACTION>

export const CHAT_ENTRY_POINT = {
  CHAT_PAGE: 'chat_page',
  ASSISTANT_PANEL: 'assistant_panel',
  SIDEBAR_PATIENT_NAME: 'sidebar_patient_name',
  SIDEBAR_PATIENT_GROUP: 'sidebar_patient_group',
  SIDEBAR_GENERAL: 'sidebar_general',
  SIDEBAR_GENERAL_HEADER: 'sidebar_general_header',
  SEARCH: 'search',
  SUGGESTED_ACTION: 'suggested_action',
  NEW: 'new',
} as const
export type ChatEntryPoint = ValueOf<typeof CHAT_ENTRY_POINT>

export const HEADSET_WARNING_MOMENT = { START: 'start', MID_SESSION: 'mid_session' } as const
export type HeadsetWarningMoment = ValueOf<typeof HEADSET_WARNING_MOMENT>

export const EXTENSION_OFFER_ENTRY_POINT = {
  TELEHEALTH: 'telehealth',
  SETTINGS: 'settings',
  SESSION_END: 'session_end',
} as const
export type ExtensionOfferEntryPoint = ValueOf<typeof EXTENSION_OFFER_ENTRY_POINT>

export const EXTENSION_FEATURE = { CALL_DETECTION: 'call_detection', TAB_CAPTURE: 'tab_capture' } as const
export type ExtensionFeature = ValueOf<typeof EXTENSION_FEATURE>

/**
 * `extension_tab_capture_result` sends one of these as its outcome, with a word of the next table
 * as the optional reason.
 */
export const TAB_CAPTURE_OUTCOME = {
  SUCCEEDED: 'succeeded',
  FELL_BACK_TO_PICKER: 'fell_back_to_picker',
  FAILED: 'failed',
} as const
export type TabCaptureOutcome = ValueOf<typeof TAB_CAPTURE_OUTCOME>

/** The extension's own three reasons, then those of the page. */
export const TAB_CAPTURE_FAILURE = {
  NO_CALL: 'no-call',
  NOT_INVOKED: 'not-invoked',
  CAPTURE_FAILED: 'capture-failed',
  NO_RESPONSE: 'no-response',
  STREAM_REFUSED: 'stream-refused',
  NO_LIVE_AUDIO: 'no-live-audio',
  PLAYBACK_FAILED: 'playback-failed',
  AUDIO_BLOCKED: 'audio-blocked',
} as const
/**
 * These words are spelt with hyphens, unlike the underscored words of the tables above.
 */
export type TabCaptureFailure = ValueOf<typeof TAB_CAPTURE_FAILURE>

/**
 * `keyof Table` gives the keys, and indexing by them gives the union of the values. Types may be
 * used before their declaration, so it can stand last.
 */
type ValueOf<Table> = Table[keyof Table]
