import type {
  APP_FEATURE,
  BACKGROUND_INSTANT_SESSION_TYPE,
  BACKGROUND_START_FAILURE,
  BROWSER_EXTENSION_CAPABILITY,
  CALL_PLATFORM,
  CALL_TAB_CAPTURE_FAILURE,
  EXTENSION_ALERT,
  EXTENSION_INTERRUPTION_CAUSE,
  EXTENSION_PROMPT,
  EXTENSION_START_FLOW,
  EXTENSION_START_TRIGGER,
  INSTANT_SESSION_TYPE,
  POPUP_OPENED_BY,
  POPUP_VIEW_KIND,
  REMINDER_ACTION,
} from './constants'

type ValueOf<Table> = Table[keyof Table]

export type AppFeature = ValueOf<typeof APP_FEATURE>
export type BackgroundInstantSessionType = ValueOf<typeof BACKGROUND_INSTANT_SESSION_TYPE>
export type BackgroundStartFailure = ValueOf<typeof BACKGROUND_START_FAILURE>
export type BrowserExtensionCapability = ValueOf<typeof BROWSER_EXTENSION_CAPABILITY>
export type CallPlatform = ValueOf<typeof CALL_PLATFORM>
export type CallTabCaptureFailure = ValueOf<typeof CALL_TAB_CAPTURE_FAILURE>
export type ExtensionAlertKind = ValueOf<typeof EXTENSION_ALERT>
export type ExtensionInterruptionCause = ValueOf<typeof EXTENSION_INTERRUPTION_CAUSE>
export type ExtensionPrompt = ValueOf<typeof EXTENSION_PROMPT>
export type ExtensionStartFlow = ValueOf<typeof EXTENSION_START_FLOW>
export type ExtensionStartTrigger = ValueOf<typeof EXTENSION_START_TRIGGER>
export type InstantSessionType = ValueOf<typeof INSTANT_SESSION_TYPE>
export type PopupOpenedBy = ValueOf<typeof POPUP_OPENED_BY>
export type PopupViewKind = ValueOf<typeof POPUP_VIEW_KIND>
export type ReminderAction = ValueOf<typeof REMINDER_ACTION>
