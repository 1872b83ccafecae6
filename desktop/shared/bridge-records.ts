import type { Source } from './analytics-source'
import type { LanguageCode } from './languages'
import type { SessionAlertType } from './session-alerts'

/** Records that travel between the shell and its pages. Texts and numbers only, so that every transport keeps them. */

export type LaunchKind = 'first_opened' | 'opened'

export type ThemePreference = 'light' | 'dark' | 'system'

export type SystemSettingsPane = 'accessibility' | 'microphone' | 'sound' | 'systemAudio'

export type MoveToApplicationsFailure =
  | 'cancelled'
  | 'failed'
  | 'recording_at_risk'
  | 'already_installed'
  | 'quitting'

export type UpdateFailureReason = 'read_only_volume' | 'code_signature' | 'network' | 'unknown'

export type UpdaterState =
  | 'checking-for-update'
  | 'update-available'
  | 'update-downloaded'
  | 'update-not-available'
  | 'error'

export interface UpdaterStatus {
  state: UpdaterState
  version: string | null
  canMoveToApplications: boolean
  moveRecommended: boolean
  hasInstalledCopy: boolean
}

/** What each updater event carries. A page that registers late gets the current state again, with its version. */
export interface UpdaterEvents {
  'updater:checking-for-update': { version: string | null } | undefined
  'updater:update-available': { version: string | null }
  'updater:update-downloaded': { version: string | null }
  'updater:update-not-available': { version: string | null } | undefined
  'updater:error': { reason: UpdateFailureReason }
}

/** The operating system may answer other words than the four that we know. */
export type MicrophoneAccess = 'not-determined' | 'granted' | 'denied' | 'restricted' | (string & {})

export interface DesktopPermissions {
  microphone: MicrophoneAccess
  accessibility: boolean
}

export type DictateHotkey = 'altRight' | 'ctrlRight' | 'shiftRight' | 'metaRight'
export type DictateLanguage = LanguageCode

export interface DictateSettings {
  enabled: boolean
  hotkey: DictateHotkey
  language: DictateLanguage | null
}

export interface DictateStatus extends DictateSettings {
  accessibilityGranted: boolean
  /** False where the system lets nobody hear the keyboard: no key starts a dictation then. */
  keyboardAvailable: boolean
}

export type DictateBlockedReason = 'updateRequired' | 'signedOut' | 'sessionActive' | 'noKeyboard'

export interface DictateActivity {
  state: 'idle' | 'listening' | 'transcribing' | 'done' | 'cancelled' | 'blocked' | 'error'
  latched: boolean
  blockedReason: DictateBlockedReason | null
}

export type ToggleableNotification =
  | 'preSession'
  | 'meetingDetected'
  | 'sessionEndingSoon'
  | 'sessionAutoClosed'

export interface NotificationPreference {
  enabled: boolean
  sound: boolean
}

export type PreSessionLeadMinutes = 1 | 5 | 10

export interface DeviceSettings {
  launchOnStartup: boolean
  notifications: Record<ToggleableNotification, NotificationPreference>
  preSessionLeadMinutes: PreSessionLeadMinutes
  theme: ThemePreference
  dictate: DictateSettings
  pendingUpdateVersion: string | null
}

export interface NotchSessionInfo {
  patientName: string | null
  visitId: number
  patientId: number | null
  /** The visit names a patient whose record is gone. */
  isPatientDeleted: boolean
  prepNotes: string | null
}

export type NotchState = { mode: 'idle' } | ({ mode: 'active' | 'paused' } & NotchSessionInfo)

export interface StartableVisit {
  id: number
  startDate: string
  name: string | null
}

/** A calendar event as cards and start requests carry it. */
export interface CardCalendarEvent {
  externalCalendarId: string
  externalEventId: string
  name: string | null
  startDate: string
  duration: number
  meetUrl: string | null
  attendeeCount: number
}

/** What a session can begin for: a visit, or an event that becomes one. */
export type SessionOccasion = { visitId: number } | { event: CardCalendarEvent }

export interface EventStartRequest {
  event: CardCalendarEvent
  /** The page has just opened the event's meeting address in the browser. */
  joinedMeet: boolean
  analyticsSource?: Source
}

export interface VisitRequest {
  visitId: number
  analyticsSource?: Source
}

/** A session that begins soon. */
export type PreSessionReminder = {
  startDate: string
  name: string | null
  duration: number
  meetUrl: string | null
} & (
  | { source: 'visit'; visitId: number }
  | { source: 'calendar'; externalCalendarId: string; externalEventId: string; attendeeCount: number }
)

export type ReminderAppointment = { id: string } & PreSessionReminder

export interface ReminderSync {
  appointments: ReminderAppointment[]
  hasActiveVisit: boolean
}

export type MeetingApp = 'zoom' | 'teams' | 'edge' | 'chrome' | 'firefox' | 'brave' | 'safari' | 'other'

export interface DetectedMeetingApp {
  meetingApp: MeetingApp
  /** The application's display name, when it is none of those that we know. */
  meetingAppName?: string
}

export interface EndedCall extends DetectedMeetingApp {
  callHeldSeconds: number
}

export interface SessionNotificationPayload {
  type: SessionAlertType
  title: string
  body: string
  limit?: string
}

export interface TranscriptReadyPayload {
  visitId: number
  title: string
  body: string
}

export interface StartFailedPayload {
  id: string
  event: CardCalendarEvent
}

/** What did not start: an event, a visit that exists, or else a new session. */
export interface StartFailure {
  event?: CardCalendarEvent
  visit?: Pick<StartableVisit, 'id' | 'name'>
}

/** What a card is about. The page has the first three, too, and some of its own. */
export type CardRecord =
  | ({ kind: 'pre-session' } & PreSessionReminder)
  /** `declined`: the start was refused, it did not fail. */
  | ({ kind: 'start-failed'; declined?: boolean } & StartFailure)
  | {
      kind: 'session'
      notificationType: SessionAlertType
      title: string
      body: string
      limit?: string
    }
  | {
      kind: 'meeting-detected'
      app: string
      meetingApp: DetectedMeetingApp
      scheduledVisits: StartableVisit[]
      /** The session of the call before is still open: this may be that call, joined again. */
      isSessionOpen?: boolean
    }
  | { kind: 'generic'; title: string; body: string }

/** One card above the other applications. A card with the id of one already shown replaces it. */
export type ToastPayload = { id: string; sound: boolean } & CardRecord

export interface PickedDriveFiles {
  requestId: string
  /** Null when the picker was cancelled. */
  files: { id: string; name: string }[] | null
}
