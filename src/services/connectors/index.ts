export * from './records'
export * from './connector-config'
export { CONNECTOR_SCOPE_LABELS, hasFullDriveAccess, hasGmailConnection } from './scopes'
export { CONSENT_POLL_MS, CONSENT_WAIT_LIMIT_MS, openAuthorization } from './authorization-address'
export { saveConnectorChatReturn, takeConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
export { useDriveAccessRequestStore } from './drive-access-request'
export { connectorMutations } from './api'
export {
  connectorQueries,
  invalidateConnectorOverview,
  rememberDrivePicks,
  useConnectors,
  useDriveFiles,
} from './queries'
export * from './change-connection'
export { connectorName, useConnectorChatReturn, useConnectorResultHandler } from './connection-result'
export { showGooglePicker } from './google-picker'
export { useDrivePicker, type DrivePickOptions } from './use-drive-picker'
export { useDesktopConnectorClaim, useDesktopDrivePickedListener } from './desktop-connection'
