import { getConnectionsSettingsPath } from '@/components/navigation/settings-pages'
import { CONNECTOR, CONNECTOR_STATUS, useConnectors } from '@/services/connectors'
import { useUserLocalFlag } from '@/services/users'

const connectionsCardDismissedKey = (userId: number) => `home-connections-card-dismissed:${userId}`

/** Whether something is left to connect, where to do that, and how to be asked no more. */
export function useConnectOffer({ isCalendarDisconnected }: { isCalendarDisconnected: boolean }) {
  const destination = getConnectionsSettingsPath()
  const dismissal = useUserLocalFlag(connectionsCardDismissedKey)
  const { data: overview } = useConnectors({ enabled: destination === '/settings/connections' })
  const hasOpenConnector = overview?.connectors.some(
    ({ connector, status }) =>
      connector !== CONNECTOR.google_calendar && status === CONNECTOR_STATUS.notConnected,
  )
  const isOffered = (isCalendarDisconnected || hasOpenConnector) && dismissal.isReady && !dismissal.isSet
  return destination && isOffered ? { destination, dismiss: dismissal.set } : null
}
