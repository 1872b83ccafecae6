export {
  CALL_DOUBT_COPY,
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  forgetSessionReminders,
  notificationKey,
  pushInAppNotification,
  startFailedNotificationKey,
  useInAppNotifications,
  useInAppNotificationStore,
  type ExtensionCallPhase,
  type InAppNotification,
} from './in-app-notifications'
export {
  announceCard,
  openAppForCard,
  reportCardDismissal,
  runCardAction,
  startFromReminder,
} from './desktop-cards'
export { buildReminderPopupText, toReminderStartRequest, trackMeetingDetected } from './reminders'
export {
  isErrorSessionAlert,
  SESSION_ALERT_TIMEOUTS_MS,
  SESSION_ALERT_TYPE,
  type SessionAlertType,
} from './session-alerts'
export { AskBeforeSessionStartContext, useAskBeforeSessionStart } from './ask-before-session-start'
export {
  getNotificationPreference,
  getPreSessionLeadMinutes,
  hasNotificationPreference,
  savePreSessionLeadMinutes,
  setNotificationPreference,
  useNotificationPreferences,
  usePreSessionLeadMinutes,
} from './preferences'
export { playInterruptionAlertSound, playNotificationSound, unlockNotificationSounds } from './sounds'
export { clearReminderStartFailed, notifyReminderStartFailed } from './start-failed'
