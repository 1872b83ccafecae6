import type { DictationSource, Source, WidgetExpandTrigger } from './analytics-source'
import type {
  DesktopPermissions,
  DeviceSettings,
  DictateActivity,
  DictateBlockedReason,
  DictateHotkey,
  DictateLanguage,
  DictateSettings,
  DictateStatus,
  EndedCall,
  EventStartRequest,
  LaunchKind,
  MoveToApplicationsFailure,
  NotchState,
  NotificationPreference,
  PickedDriveFiles,
  PreSessionLeadMinutes,
  ReminderSync,
  SessionNotificationPayload,
  StartableVisit,
  StartFailedPayload,
  StartFailure,
  SystemSettingsPane,
  ThemePreference,
  ToastPayload,
  ToggleableNotification,
  TranscriptReadyPayload,
  UpdaterEvents,
  UpdaterStatus,
  VisitRequest,
} from './bridge-records'

/**
 * `window.desktopBridge`: the only way from a page of the desktop application to the shell.
 * A function that answers a promise asks the shell, a `Listen` hears from it until the returned function is
 * called, and every other one only tells it something.
 */
export interface DesktopBridge
  extends
    AccountBridge,
    ApplicationBridge,
    ConnectionsBridge,
    DictationBridge,
    SystemAudioBridge,
    CardsBridge,
    SessionStartBridge,
    SessionMirrorBridge,
    CrossWindowBridge,
    SettingsBridge {}

export type Unsubscribe = () => void
export type Listen<Value = void> = (callback: (value: Value) => void) => Unsubscribe

interface AccountBridge {
  storeAuthToken(token: string): Promise<void>
  getAuthToken(): Promise<string | null>
  deleteAuthToken(): Promise<void>
  getAuthState(): Promise<boolean>
  onAuthStateChange: Listen<boolean>
  openBrowserLogin(): Promise<void>
  onDeepLinkCode: Listen<string>
}

interface ApplicationBridge {
  getAppVersion(): Promise<string>
  /** How this run of the shell began; null on every later call. */
  consumeLaunchKind(): Promise<LaunchKind | null>
  relaunchApp(): void
  /** Null when the move started and the application is about to quit. */
  moveToApplications(): Promise<MoveToApplicationsFailure | null>
  quitCopyOutsideApplications(): Promise<boolean>
  checkForUpdates(options?: { userInitiated: boolean }): Promise<boolean>
  quitAndInstall(): void
  getUpdaterStatus(): Promise<UpdaterStatus>
  onUpdaterEvent<Channel extends keyof UpdaterEvents>(
    channel: Channel,
    callback: (value: UpdaterEvents[Channel]) => void,
  ): Unsubscribe
  showMainWindow(): void
  focusMainWindow(): void
}

interface ConnectionsBridge {
  openExternalUrl(address: string): Promise<void>
  openPdf(data: Uint8Array, fileName: string): Promise<{ success: boolean; canceled?: boolean }>
  onCalendarConnected: Listen
  onCalendarClaim: Listen<string>
  onConnectorClaim: Listen<{ connector: string; state: string }>
  onDrivePicked: Listen<PickedDriveFiles>
}

interface DictationBridge {
  checkPermissions(): Promise<DesktopPermissions>
  requestMicrophone(): Promise<boolean>
  openSystemSettings(pane: SystemSettingsPane): void
  getDictateStatus(): Promise<DictateStatus>
  updateDictateSettings(patch: Partial<DictateSettings>): Promise<DictateStatus>
  requestDictateAccessibility(): void
  onDictateCaptureStart: Listen<{ language: DictateLanguage | null; source: DictationSource }>
  onDictateCaptureStop: Listen
  onDictateCaptureAbort: Listen<{ reason: 'cancelled' | 'dropped' }>
  onDictateLatched: Listen<DictateHotkey>
  onDictateBlocked: Listen<DictateBlockedReason>
  /** Whether the clipboard has the text: where it does not take it, the shell asks what is to become of it. */
  dictatePaste(text: string): Promise<boolean>
  dictateToggleHandsFree(source: DictationSource): void
  dictateClose(): void
  dictateReportActivity(activity: DictateActivity): void
  dictateReportUpdateRequired(isRequired: boolean): void
  onDictateActivityChanged: Listen<DictateActivity>
}

interface SystemAudioBridge {
  startSystemAudio(): Promise<void>
  stopSystemAudio(): Promise<void>
  /** Pieces of 16 kHz 16-bit PCM. */
  onSystemAudioData: Listen<Uint8Array>
  onSystemAudioError: Listen<string>
}

interface CardsBridge {
  onToastPush: Listen<ToastPayload>
  onToastRemove: Listen<string>
  toastResize(heightPx: number): void
  toastSetIgnoreMouseEvents(isIgnoring: boolean): void
  toastStartTelehealth(source?: Source): void
  toastOpenMain(cardId: string): void
  /** Fails in a packaged application. */
  showToast(card: { title: string; body: string }): Promise<void>
  widgetReportNotificationsReady(isReady: boolean): void
  onWidgetNotificationPush: Listen<ToastPayload>
  onWidgetNotificationRemove: Listen<string>
  fireSessionNotification(notification: SessionNotificationPayload): void
  /** False when the shell shows no card, so that the page shows its own notice. */
  fireTranscriptReadyNotification(notification: TranscriptReadyPayload): Promise<boolean>
}

interface SessionStartBridge {
  canStartSession(): Promise<boolean>
  reminderStart(visitId: number, source?: Source): void
  reminderStartFromEvent(request: EventStartRequest): void
  reminderStartFailed(failure: StartFailedPayload): void
  reminderStartFailedClear(cardId: string): void
  remindersSyncVisits(sync: ReminderSync): void
  /** Null while nobody here may record. */
  syncStartableVisits(visits: StartableVisit[] | null): void
  sessionStartPending(isPending: boolean): void
  /** The start that the shell asked for last is over, and nobody is heard. Null when it has made no visit. */
  askedStartMissed(madeVisit: StartFailure['visit'] | null): void
  /** Somebody is heard, or the clinician has called the start off. */
  askedStartSettled(): void
  onSessionStartPendingChange: Listen<boolean>
  onMainRequestStartVisit: Listen<VisitRequest>
  onMainRequestStartVisitFromEvent: Listen<EventStartRequest>
  onMainRequestStartTelehealth: Listen<Source | undefined>
  onMainRequestOpenVisit: Listen<number>
  onCallStarted: Listen
  /** For the call that is going on. Also while the session of the one before is open, which keeps that card away else. */
  offerSessionForCall(): void
  onCallEnded: Listen<EndedCall>
}

type ReportSession = (
  patientName: string | null,
  visitId: number,
  patientId: number | null,
  isPatientDeleted: boolean,
  prepNotes?: string | null,
) => void

interface SessionMirrorBridge {
  notchSetActive: ReportSession
  notchSetPaused: ReportSession
  notchSetIdle(): void
  notchSessionEnded(): void
  onNotchStateChange: Listen<NotchState>
  onNotchSessionEnded: Listen
  setAudioUploadPending(isPending: boolean): void
  /** Whether something was typed that nobody could take yet. */
  setTypedTextPending(isPending: boolean): void
  /** The application quits as soon as it is told that all is saved, or after so many milliseconds. */
  onQuitting: Listen<number>
  reportWorkFinished(): void
  widgetSetAudioLevel(level: number): void
  onWidgetAudioLevel: Listen<number>
  notchRequestPause(source: Source): void
  notchRequestResume(source: Source): void
  notchRequestEndVisit(visitId: number, source: Source): void
  onNotchRequestPause: Listen<Source>
  onNotchRequestResume: Listen<Source>
  onNotchRequestEndVisit: Listen<VisitRequest>
  notchRequestLogin(): void
  onNotchRequestLogin: Listen
  widgetRequestOpenCalendarSettings(): void
  onWidgetRequestOpenCalendarSettings: Listen
  widgetReportExpanded(trigger: WidgetExpandTrigger): void
  onWidgetExpanded: Listen<WidgetExpandTrigger>
  /** Which settings page to open; nothing for the first one. */
  onTrayOpenSettings: Listen<'dictate' | undefined>
}

interface CrossWindowBridge {
  notifyNotesUpdated(visitId: number, text: string): void
  onNotesUpdated: Listen<{ visitId: number; text: string }>
  notifyVisitListChanged(): void
  onVisitListChanged: Listen
}

interface SettingsBridge {
  getSettings(): Promise<DeviceSettings>
  setNotificationPref(
    type: ToggleableNotification,
    field: keyof NotificationPreference,
    value: boolean,
  ): Promise<void>
  setPreSessionLeadMinutes(minutes: PreSessionLeadMinutes): Promise<void>
  setLaunchOnStartup(isOn: boolean): Promise<void>
  setNativeTheme(theme: ThemePreference): void
}
