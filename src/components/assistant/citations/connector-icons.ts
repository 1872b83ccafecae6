import type { Icons } from '@/components/kit/foundations/icons'
import type { Connector, ConnectorProvider } from '@/services/connectors/records'

/** The logo of each connector and provider: `Icons[CONNECTOR_ICONS[connector]]`. */
export const CONNECTOR_ICONS = {
  google: 'GoogleLogoIcon',
  google_calendar: 'GoogleCalendarLogoIcon',
  google_drive: 'GoogleDriveLogoIcon',
  gmail: 'GmailLogoIcon',
  dropbox: 'DropboxLogoIcon',
} as const satisfies Record<Connector | ConnectorProvider, keyof typeof Icons>
