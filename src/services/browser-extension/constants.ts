// What the web application and the browser extension agree on. Both are built from this file, so it
// imports nothing; a changed value changes the protocol for extensions that are already installed.

export const CALL_PLATFORM = {
  GOOGLE_MEET: 'google-meet',
  ZOOM: 'zoom',
  DOXY_ME: 'doxy-me',
  MICROSOFT_TEAMS: 'microsoft-teams',
  WEBEX: 'webex',
  WHEREBY: 'whereby',
  SIMPLEPRACTICE: 'simplepractice',
  THERAPYNOTES: 'therapynotes',
  JANE: 'jane',
  SESSIONS_HEALTH: 'sessions-health',
  GOTO_MEETING: 'goto-meeting',
  RINGCENTRAL: 'ringcentral',
  JITSI: 'jitsi',
  FACETIME: 'facetime',
} as const

export const CALL_PLATFORM_NAME = {
  'google-meet': 'Google Meet',
  zoom: 'Zoom',
  'doxy-me': 'Doxy.me',
  'microsoft-teams': 'Microsoft Teams',
  webex: 'Webex',
  whereby: 'Whereby',
  simplepractice: 'SimplePractice',
  therapynotes: 'TherapyNotes',
  jane: 'Jane',
  'sessions-health': 'Sessions Health',
  'goto-meeting': 'GoTo Meeting',
  ringcentral: 'RingCentral',
  jitsi: 'Jitsi Meet',
  facetime: 'FaceTime',
} as const satisfies Record<(typeof CALL_PLATFORM)[keyof typeof CALL_PLATFORM], string>

/** Elsewhere one room may serve all patients of a clinician. */
export const HAS_LINK_FOR_EACH_APPOINTMENT = {
  'google-meet': true,
  zoom: false,
  'doxy-me': false,
  'microsoft-teams': true,
  webex: false,
  whereby: false,
  simplepractice: true,
  therapynotes: true,
  jane: true,
  'sessions-health': false,
  'goto-meeting': false,
  ringcentral: false,
  jitsi: false,
  facetime: false,
} as const satisfies Record<(typeof CALL_PLATFORM)[keyof typeof CALL_PLATFORM], boolean>

// Addresses with which the extension opens the application. The page acts on them once, then drops them.
export const BROWSER_EXTENSION_START_PARAM = 'halvendExtension'
/** Start a session from a detected call; comes with the platform. */
export const BROWSER_EXTENSION_START_VALUE = 'start-session'
export const BROWSER_EXTENSION_PLATFORM_PARAM = 'platform'
/** Start a session without a call; comes with the visit type. */
export const BROWSER_EXTENSION_INSTANT_SESSION_VALUE = 'instant-session'
export const BROWSER_EXTENSION_VISIT_TYPE_PARAM = 'visitType'
/** Marks the page that opens right after the extension was installed. */
export const BROWSER_EXTENSION_INSTALLED_PARAM = 'extension'
export const BROWSER_EXTENSION_INSTALLED_VALUE = 'installed'

/** Opens when the extension is removed. */
export const BROWSER_EXTENSION_UNINSTALL_FEEDBACK_URL = 'https://halvend.com/extension-feedback'

export const INSTANT_SESSION_TYPE = {
  IN_PERSON: 'in_person',
  TELEHEALTH: 'telehealth',
  DICTATION: 'dictation',
} as const

/** The sessions that start without bringing the page forward: a call would need its tab. */
export const BACKGROUND_INSTANT_SESSION_TYPE = { IN_PERSON: 'in_person', DICTATION: 'dictation' } as const

/** What an installed extension reports that it can do. */
export const BROWSER_EXTENSION_CAPABILITY = {
  CALL_DETECTION: 'call-detection',
  TAB_CAPTURE: 'tab-capture',
  /** Hand the call tab over once the clinician has clicked in it. */
  CALL_TAB_HANDOFF: 'call-tab-handoff',
  ALERTS: 'alerts',
  FOCUS_CALL_TAB: 'focus-call-tab',
  FOCUS_CAPTURED_TAB: 'focus-captured-tab',
  /** Offer no session to whoever may not record. */
  RECORDING_RIGHT: 'recording-right',
} as const

/** What the page announces that it can do, in place of a version number. */
export const APP_FEATURE = {
  BACKGROUND_START: 'background-start',
  BACKGROUND_END: 'background-end',
  INSTANT_SESSION: 'instant-session',
} as const

export const MIN_EXTENSION_VERSION = '1.0.0'

/** How often the page asks again while it waits for an install or a pin. */
export const EXTENSION_POLL_MS = 1_500

/** Why the extension could not hand over a call tab's sound. */
export const CALL_TAB_CAPTURE_FAILURE = {
  NO_CALL: 'no-call',
  NOT_INVOKED: 'not-invoked',
  CAPTURE_FAILED: 'capture-failed',
} as const

/** Why a start that the extension asked for failed. */
export const BACKGROUND_START_FAILURE = {
  APP_OUTDATED: 'app-outdated',
  MIC_NOT_ALLOWED: 'mic-not-allowed',
  NO_TAB_CAPTURE: 'no-tab-capture',
  CAPTURE_FAILED: 'capture-failed',
  AUDIO_BLOCKED: 'audio-blocked',
  /** The page that was asked records or starts a session itself. */
  SESSION_BUSY: 'session-busy',
  /** A session is open, but not in that page, or still waits for its last words. There the clinician can be asked about it. */
  SESSION_ELSEWHERE: 'session-elsewhere',
  MAY_NOT_RECORD: 'may-not-record',
  START_FAILED: 'start-failed',
  NOT_RECORDING: 'not-recording',
  NO_ANSWER: 'no-answer',
} as const

export const EXTENSION_ALERT = {
  RECORDING_INTERRUPTED: 'interrupted',
  UPCOMING_SESSION: 'upcoming-session',
  SESSION_ENDING_SOON: 'session-ending-soon',
  SESSION_AUTO_CLOSED: 'session-auto-closed',
  NO_AUDIO: 'no-audio',
  TRANSCRIPTION_ERROR: 'transcription-error',
  SAVE_ERROR: 'save-error',
} as const

/** What cut a recording off. */
export const EXTENSION_INTERRUPTION_CAUSE = {
  NETWORK: 'network',
  MICROPHONE: 'microphone',
  SERVER: 'server',
} as const

/** Alerts that may open the extension's popup while a session records. */
export const CRITICAL_EXTENSION_ALERTS = [
  EXTENSION_ALERT.RECORDING_INTERRUPTED,
  EXTENSION_ALERT.NO_AUDIO,
  EXTENSION_ALERT.TRANSCRIPTION_ERROR,
  EXTENSION_ALERT.SAVE_ERROR,
] as const

export const REMINDER_ACTION = { OPEN_APP: 'open-app', JOIN_MEETING: 'join-meeting' } as const

/** Usage events that the page forwards to analytics. */
export const EXTENSION_ANALYTICS_EVENT = {
  PROMPT_SHOWN: 'extension_prompt_shown',
  PROMPT_CLOSED: 'extension_prompt_closed',
  START_REQUESTED: 'extension_start_requested',
  START_FAILED: 'extension_start_failed',
  APP_OPENED: 'extension_app_opened',
  POPUP_OPENED: 'extension_popup_opened',
} as const

export const EXTENSION_PROMPT = {
  MEETING_DETECTED: 'meeting_detected',
  TELEHEALTH_WAITING: 'telehealth_waiting',
  TELEHEALTH_INSTRUCTIONS: 'telehealth_instructions',
  IN_PAGE_CARD: 'in_page_card',
} as const

export const EXTENSION_PROMPT_CLOSE = { DISMISSED: 'dismissed', CLOSED: 'closed' } as const

export const EXTENSION_START_TRIGGER = {
  TOOLBAR: 'toolbar',
  CONTEXT_MENU: 'context_menu',
  POPUP_BUTTON: 'popup_button',
} as const

export const EXTENSION_START_FLOW = { FROM_CALL: 'from_call', FROM_APP: 'from_app' } as const

export const POPUP_OPENED_BY = { CLICK: 'click', AUTOMATICALLY: 'automatically' } as const

export const POPUP_VIEW_KIND = {
  RECORDING: 'recording',
  CALL: 'call',
  CALL_ELSEWHERE: 'call-elsewhere',
  STARTING: 'starting',
  AWAITING_CALL_CLICK: 'awaiting-call-click',
  START_FAILED: 'start-failed',
  MAY_NOT_RECORD: 'may-not-record',
  REMINDER: 'reminder',
  NO_CALL: 'no-call',
} as const
