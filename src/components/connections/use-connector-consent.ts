import { toast } from 'sonner'
import { isApiFailure } from '@/config/backend/api-error-code'
import { t } from '@/i18n'
import {
  CONNECTOR,
  connectorMutations,
  invalidateConnectorOverview,
  saveConnectorChatReturn,
  type Connector,
} from '@/services/connectors'
import { googleCalendarMutations } from '@/services/google-calendar'
import { getClientType } from '@/utils/client-environment'
import { useConsent } from './use-consent'

type ConnectorConsentOptions = {
  /** The chat to which the outcome leads back. */
  chatId: number | undefined
  /** The server knows of no agreement with the provider, whatever this page showed. */
  onConfirmationMissing: (connector: Connector) => void
}

/** Leads to the consent page of the provider that a connector belongs to. */
export const useConnectorConsent = ({ chatId, onConfirmationMissing }: ConnectorConsentOptions) =>
  useConsent({
    ask: (connector: Connector) => {
      const client = getClientType()
      return connector === CONNECTOR.google_calendar
        ? googleCalendarMutations.startCalendarConnection({ client })
        : connectorMutations.connect({ connector, client, baaConfirmed: true })
    },
    onOpened: (connector) => {
      if (chatId !== undefined) saveConnectorChatReturn(chatId, connector)
    },
    onError: (error, connector) => {
      if (connector !== CONNECTOR.google_calendar && isApiFailure(error, 422, 'baa_confirmation_required')) {
        void invalidateConnectorOverview()
        onConfirmationMissing(connector)
      } else toast.error(t('settings.connections.connectError'))
    },
  })
