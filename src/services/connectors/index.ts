export * from './records'
export * from './connector-config'
export { CONNECTOR_SCOPE_LABELS, hasFullDriveAccess, hasGmailConnection } from './scopes'
export { isAllowedAuthorizationUrl } from './authorization-address'
export { saveConnectorChatReturn, takeConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
export { useDriveAccessRequestStore } from './drive-access-request'
export { buildDrivePickUrl, waitForDrivePick } from './drive-pick'
export { connectorMutations } from './api'
export {
  connectorQueries,
  invalidateConnectorOverview,
  rememberDrivePicks,
  useConnectors,
  useDriveFiles,
} from './queries'
export * from './change-connection'
export { useConnectorChatReturn, useConnectorResultHandler } from './connection-result'
export { useDesktopConnectorClaim, useDesktopDrivePickedListener } from './desktop-connection'
