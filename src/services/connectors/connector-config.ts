import { CONNECTOR, CONNECTOR_PROVIDERS, type Connector, type ConnectorProvider } from './records'

type ConnectorConfig = {
  provider: ConnectorProvider
  /** The user confirms that a Business Associate Agreement covers the account before connecting. */
  asksForBaa: boolean
  /** What the connector's detail view shows. */
  detailBody: 'calendars' | 'drive_files' | 'about'
  /** Which texts the disconnect dialog uses. */
  disconnectCopy: 'calendar' | 'files'
  /** A picked file stays readable until the connector is disconnected. */
  grantsPermanentFileAccess: boolean
  /** One sign-in with the provider serves its other connectors too. */
  sharesProviderGrant: boolean
}

export const CONNECTOR_CONFIG: Record<Connector, ConnectorConfig> = {
  google_calendar: {
    provider: CONNECTOR_PROVIDERS.google,
    asksForBaa: false,
    detailBody: 'calendars',
    disconnectCopy: 'calendar',
    grantsPermanentFileAccess: false,
    sharesProviderGrant: false,
  },
  google_drive: {
    provider: CONNECTOR_PROVIDERS.google,
    asksForBaa: true,
    detailBody: 'drive_files',
    disconnectCopy: 'files',
    grantsPermanentFileAccess: true,
    sharesProviderGrant: true,
  },
  gmail: {
    provider: CONNECTOR_PROVIDERS.google,
    asksForBaa: true,
    detailBody: 'about',
    disconnectCopy: 'files',
    grantsPermanentFileAccess: false,
    sharesProviderGrant: true,
  },
  dropbox: {
    provider: CONNECTOR_PROVIDERS.dropbox,
    asksForBaa: true,
    detailBody: 'about',
    disconnectCopy: 'files',
    grantsPermanentFileAccess: false,
    sharesProviderGrant: true,
  },
}

const connectorsOf = (provider: ConnectorProvider) =>
  Object.values(CONNECTOR).filter((connector) => CONNECTOR_CONFIG[connector].provider === provider)

export const CONNECTORS_BY_PROVIDER: Record<ConnectorProvider, Connector[]> = {
  google: connectorsOf(CONNECTOR_PROVIDERS.google),
  dropbox: connectorsOf(CONNECTOR_PROVIDERS.dropbox),
}

/** Under which name a connector's texts stand: a grant for the whole drive reads differently. */
export type ConnectorCopyKey = Connector | 'google_drive_whole'

type ConnectorCopy = { config: ConnectorConfig; copyKey: ConnectorCopyKey }

const WHOLE_DRIVE_CONFIG: ConnectorConfig = {
  ...CONNECTOR_CONFIG.google_drive,
  detailBody: 'about',
  grantsPermanentFileAccess: false,
}

/** Nothing for Google Drive while it is unknown how far its grant reaches. */
export function resolveConnectorCopy(
  connector: Connector,
  hasFullDriveAccess: boolean | undefined,
): ConnectorCopy | undefined {
  if (connector !== CONNECTOR.google_drive) return { config: CONNECTOR_CONFIG[connector], copyKey: connector }
  if (hasFullDriveAccess === undefined) return undefined
  return hasFullDriveAccess
    ? { config: WHOLE_DRIVE_CONFIG, copyKey: 'google_drive_whole' }
    : { config: CONNECTOR_CONFIG.google_drive, copyKey: connector }
}
