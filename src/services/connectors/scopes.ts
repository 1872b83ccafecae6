import { CONNECTOR, CONNECTOR_STATUS, type ConnectorConnection, type ConnectorOverview } from './records'

const GOOGLE_SCOPE_PREFIX = 'https://www.googleapis.com/auth/'
const WHOLE_DRIVE_SCOPE = `${GOOGLE_SCOPE_PREFIX}drive.readonly`

/** From a granted scope to its label below `settings.connections.detail.scopes`. */
export const CONNECTOR_SCOPE_LABELS = {
  [WHOLE_DRIVE_SCOPE]: 'driveReadonly',
  [`${GOOGLE_SCOPE_PREFIX}drive.file`]: 'driveFile',
  [`${GOOGLE_SCOPE_PREFIX}gmail.readonly`]: 'gmailReadonly',
  [`${GOOGLE_SCOPE_PREFIX}calendar.events.readonly`]: 'calendarRead',
  [`${GOOGLE_SCOPE_PREFIX}calendar.calendarlist.readonly`]: 'calendarRead',
  [`${GOOGLE_SCOPE_PREFIX}contacts.readonly`]: 'contacts',
  [`${GOOGLE_SCOPE_PREFIX}contacts.other.readonly`]: 'otherContacts',
  [`${GOOGLE_SCOPE_PREFIX}directory.readonly`]: 'directory',
  [`${GOOGLE_SCOPE_PREFIX}cloud-identity.groups.readonly`]: 'groups',
  'account_info.read': 'dropboxAccountInfo',
  'files.metadata.read': 'dropboxFilesMetadata',
  'files.content.read': 'dropboxFilesContent',
  'sharing.read': 'dropboxSharing',
} as const

const connectionOf = (overview: ConnectorOverview, connector: ConnectorConnection['connector']) =>
  overview.connectors.find((connection) => connection.connector === connector)

/** Unknown while there is no overview. */
export const hasGmailConnection = (overview: ConnectorOverview | undefined): boolean | undefined =>
  overview && connectionOf(overview, CONNECTOR.gmail) !== undefined

/** Whether the assistant may read the whole drive; older grants name no scopes, or an empty list, and follow Gmail. */
export function hasFullDriveAccess(overview: ConnectorOverview | undefined): boolean | undefined {
  const scopes = overview && connectionOf(overview, CONNECTOR.google_drive)?.grantedScopes
  return scopes?.length ? scopes.includes(WHOLE_DRIVE_SCOPE) : hasGmailConnection(overview)
}

/** Connected for single files only: the user still has to pick them. */
export const isDriveWithoutFullAccess = (connection: ConnectorConnection) =>
  connection.connector === CONNECTOR.google_drive &&
  connection.status === CONNECTOR_STATUS.connected &&
  !connection.grantedScopes?.includes(WHOLE_DRIVE_SCOPE)
