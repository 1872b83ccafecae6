import type { DesktopBridge, Unsubscribe } from '../shared/bridge'
import type { NotchState, UpdaterEvents } from '../shared/bridge-records'

/**
 * Every channel between the shell and its pages, under the name of the page's function. The bridge script makes
 * the functions from this table and the shell's handlers take their types from it, so neither can leave the other.
 */

/** The page names the channel itself. */
type NamesItsChannel = 'onUpdaterEvent'

type FunctionName<Answer> = {
  [Name in keyof DesktopBridge]: ReturnType<DesktopBridge[Name]> extends Answer ? Name : never
}[keyof DesktopBridge]

export type RequestName = FunctionName<Promise<unknown>>
export type EventName = Exclude<FunctionName<Unsubscribe>, NamesItsChannel>
export type MessageName = Exclude<keyof DesktopBridge, RequestName | EventName | NamesItsChannel>

/** The page asks and the shell answers. */
export const REQUESTS = {
  storeAuthToken: 'auth:store-token',
  getAuthToken: 'auth:get-token',
  deleteAuthToken: 'auth:delete-token',
  getAuthState: 'auth:get-state',
  openBrowserLogin: 'auth:open-browser-login',

  getAppVersion: 'app:get-version',
  consumeLaunchKind: 'app:consume-launch-kind',
  moveToApplications: 'app:move-to-applications',
  quitCopyOutsideApplications: 'app:quit-copy-outside-applications',
  checkForUpdates: 'updater:check-for-updates',
  getUpdaterStatus: 'updater:get-status',

  openExternalUrl: 'open-external-url',
  openPdf: 'pdf:open',

  checkPermissions: 'permissions:check',
  requestMicrophone: 'permissions:request-microphone',
  getDictateStatus: 'dictate:get-status',
  updateDictateSettings: 'dictate:update-settings',
  dictatePaste: 'dictate:paste',

  startSystemAudio: 'system-audio:start',
  stopSystemAudio: 'system-audio:stop',

  showToast: 'notifications:show-toast',
  fireTranscriptReadyNotification: 'notifications:transcript-ready',
  canStartSession: 'session:can-start',

  getSettings: 'settings:get',
  setNotificationPref: 'notifications:set-pref',
  setPreSessionLeadMinutes: 'notifications:set-pre-session-lead',
  setLaunchOnStartup: 'settings:set-launch-on-startup',
} as const satisfies Record<RequestName, string>

/** The page tells and hears nothing back. */
export const MESSAGES = {
  relaunchApp: 'app:relaunch',
  quitAndInstall: 'updater:quit-and-install',
  showMainWindow: 'main-window:show',
  focusMainWindow: 'app:focus-main-window',

  openSystemSettings: 'permissions:open-settings',
  requestDictateAccessibility: 'dictate:request-accessibility',
  dictateToggleHandsFree: 'dictate:toggle-hands-free',
  dictateClose: 'dictate:close',
  dictateReportActivity: 'dictate:report-activity',
  dictateReportUpdateRequired: 'dictate:report-update-required',

  toastResize: 'toast:resize',
  toastSetIgnoreMouseEvents: 'toast:set-ignore-mouse',
  toastStartTelehealth: 'toast:start-telehealth',
  toastOpenMain: 'toast:open-main',
  widgetReportNotificationsReady: 'widget:notifications-ready',
  fireSessionNotification: 'notifications:session-event',

  reminderStart: 'reminders:start',
  reminderStartFromEvent: 'reminders:start-from-event',
  reminderStartFailed: 'reminders:start-failed',
  reminderStartFailedClear: 'reminders:start-failed-clear',
  remindersSyncVisits: 'reminders:sync-visits',
  syncStartableVisits: 'visits:sync-startable',
  sessionStartPending: 'session:start-pending',
  askedStartMissed: 'session:asked-start-missed',
  askedStartSettled: 'session:asked-start-settled',
  offerSessionForCall: 'meetings:offer-session',

  notchSetActive: 'notch:state-change',
  notchSetPaused: 'notch:state-change',
  notchSetIdle: 'notch:state-change',
  notchSessionEnded: 'notch:session-ended',
  setAudioUploadPending: 'audio:set-upload-pending',
  setTypedTextPending: 'typed-text:set-pending',
  reportWorkFinished: 'app:work-finished',
  widgetSetAudioLevel: 'widget:audio-level',
  notchRequestPause: 'notch:request-pause',
  notchRequestResume: 'notch:request-resume',
  notchRequestEndVisit: 'notch:request-end-visit',
  notchRequestLogin: 'notch:request-login',
  widgetRequestOpenCalendarSettings: 'widget:request-open-calendar-settings',
  widgetReportExpanded: 'widget:expanded',

  notifyNotesUpdated: 'notes:notify-update',
  notifyVisitListChanged: 'visits:notify-list-changed',

  setNativeTheme: 'theme:set',
} as const satisfies Record<MessageName, string>

/** The shell tells and every callback of the page hears it. */
export const EVENTS = {
  onAuthStateChange: 'auth:state-change',
  onDeepLinkCode: 'auth:deep-link-code',
  onCalendarConnected: 'calendar:connected',
  onCalendarClaim: 'calendar:claim',
  onConnectorClaim: 'connector:claim',
  onDrivePicked: 'connector:drive-picked',

  onDictateCaptureStart: 'dictate:capture-start',
  onDictateCaptureStop: 'dictate:capture-stop',
  onDictateCaptureAbort: 'dictate:capture-abort',
  onDictateLatched: 'dictate:latched',
  onDictateBlocked: 'dictate:blocked',
  onDictateActivityChanged: 'dictate:activity-changed',

  onSystemAudioData: 'system-audio:data',
  onSystemAudioError: 'system-audio:error',

  onToastPush: 'toast:push',
  onToastRemove: 'toast:remove',
  onWidgetNotificationPush: 'widget:notification-push',
  onWidgetNotificationRemove: 'widget:notification-remove',

  onSessionStartPendingChange: 'session:start-pending-changed',
  onMainRequestStartVisit: 'main:request-start-visit',
  onMainRequestStartVisitFromEvent: 'main:request-start-visit-from-event',
  onMainRequestStartTelehealth: 'main:request-start-telehealth',
  onMainRequestOpenVisit: 'main:request-open-visit',
  onCallStarted: 'main:call-started',
  onCallEnded: 'main:call-ended',

  onNotchStateChange: 'notch:state-change',
  onNotchSessionEnded: 'notch:session-ended',
  onWidgetAudioLevel: 'widget:audio-level',
  onNotchRequestPause: 'notch:request-pause',
  onNotchRequestResume: 'notch:request-resume',
  onNotchRequestEndVisit: 'notch:request-end-visit',
  onNotchRequestLogin: 'notch:request-login',
  onWidgetRequestOpenCalendarSettings: 'widget:request-open-calendar-settings',
  onWidgetExpanded: 'widget:expanded',
  onTrayOpenSettings: 'tray:open-settings',
  onQuitting: 'app:quitting',

  onNotesUpdated: 'notes:updated',
  onVisitListChanged: 'visits:list-changed',
} as const satisfies Record<EventName, string>

/** Functions whose arguments travel as one record. All others send their arguments as they are. */
export const PACKED = {
  openPdf: (data, fileName) => ({ data, fileName }),
  reminderStart: (visitId, analyticsSource) => ({ visitId, analyticsSource }),
  notchRequestEndVisit: (visitId, analyticsSource) => ({ visitId, analyticsSource }),
  notifyNotesUpdated: (visitId, text) => ({ visitId, text }),
  notchSetActive: (...session) => mirroredSession('active', ...session),
  notchSetPaused: (...session) => mirroredSession('paused', ...session),
  notchSetIdle: (): NotchState => ({ mode: 'idle' }),
} satisfies { [Name in keyof DesktopBridge]?: (...values: Parameters<DesktopBridge[Name]>) => unknown }

function mirroredSession(
  mode: 'active' | 'paused',
  ...[patientName, visitId, patientId, isPatientDeleted, prepNotes = null]: Parameters<
    DesktopBridge['notchSetActive']
  >
): NotchState {
  return { mode, patientName, visitId, patientId, isPatientDeleted, prepNotes }
}

type Sent<Name extends keyof DesktopBridge> = Name extends keyof typeof PACKED
  ? [ReturnType<(typeof PACKED)[Name]>]
  : Parameters<DesktopBridge[Name]>

/** What a request carries, and what it is answered with. */
export type Requests = {
  [Name in RequestName as (typeof REQUESTS)[Name]]: {
    sent: Sent<Name>
    answer: Awaited<ReturnType<DesktopBridge[Name]>>
  }
}

export type Messages = { [Name in MessageName as (typeof MESSAGES)[Name]]: Sent<Name> }

export type Events = {
  [Name in EventName as (typeof EVENTS)[Name]]: Parameters<Parameters<DesktopBridge[Name]>[0]>
} & { [Channel in keyof UpdaterEvents]: [value: UpdaterEvents[Channel]] }
