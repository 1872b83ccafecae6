export * from './constants'
export type * from './types'
export type { BackgroundStartOutcome, ExtensionAlert, SessionState } from './messages/app-messages'
export type { ExtensionPush } from './messages/extension-pushes'

export { awaitCallTab, requestCallTabCapture } from './link/requests'
export {
  cancelAwaitCallTab,
  focusCallTab,
  focusCapturedTab,
  openMeetingViaExtension,
  postBackgroundEndResult,
  postBackgroundStartResult,
} from './link/port'
export { createExtensionSessionStateLink } from './link/session-state-link'
export { offerAlertToExtension } from './link/alerts'

export { EXTENSION_STATUS, type ExtensionStatus } from './status/extension-status'
export { canExtension } from './status/can-extension'
export { patchExtensionState } from './status/status-query'
export { useBrowserExtensionStatus } from './status/use-extension-status'

export {
  closeExtensionInstall,
  closeExtensionInstallSilently,
  closeExtensionWelcome,
  handleExtensionInstalled,
  openExtensionWelcome,
  useExtensionInstallEntryPoint,
  useExtensionWelcomeOpen,
} from './install/install-dialogs'
export { dismissExtensionOffer, isExtensionOfferDismissed } from './install/offer-dismissal'
export { openExtensionStorePage, startExtensionInstall } from './install/start-install'
export { useExtensionInstallTracking } from './install/use-install-tracking'

export {
  EXTENSION_SESSION_REQUEST,
  requestExtensionSession,
  requestMovedCall,
  setBackgroundEndRequest,
  setBackgroundStartRequest,
  setInstantSessionRequest,
  setReminderActionId,
} from './requests/extension-requests'
export { useExtensionRequest } from './requests/use-extension-request'
export {
  markCallTabReady,
  setAwaitingCallState,
  useAwaitingCallDetected,
  useAwaitingCallPlatform,
  useCallTabReadyAt,
} from './requests/awaited-call'
