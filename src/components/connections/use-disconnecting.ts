import { toast } from 'sonner'
import { t } from '@/i18n'
import {
  CONNECTOR,
  connectorName,
  invalidateConnectorOverview,
  useDisconnectConnector,
  type Connector,
} from '@/services/connectors'
import { useDisconnectCalendar } from '@/services/google-calendar'

/** Disconnects any connector, and says how that went. */
export function useDisconnecting() {
  const disconnectCalendar = useDisconnectCalendar({ onSuccess: () => void invalidateConnectorOverview() })
  const disconnectConnector = useDisconnectConnector()

  return {
    isDisconnecting: disconnectCalendar.isPending || disconnectConnector.isPending,
    disconnect: (connector: Connector, onDisconnected: () => void) => {
      const product = connectorName(connector)
      const answer = {
        onSuccess: () => {
          toast.success(t('settings.connections.disconnect.success', { product }))
          onDisconnected()
        },
        onError: () => toast.error(t('settings.connections.disconnect.error', { product })),
      }
      if (connector === CONNECTOR.google_calendar) disconnectCalendar.mutate(undefined, answer)
      else disconnectConnector.mutate(connector, answer)
    },
  }
}
