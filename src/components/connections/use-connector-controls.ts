/*
 * Joins the connectors' overview, the calendar's own connection, the consent and the disconnecting
 * into one object for the screens. `requestConnect` leads to the question before connecting or
 * straight to `begin`, which starts the consent. Both queries refetch at the interval that the
 * consent gives, and each render lets it settle against the latest statuses. A connector that
 * comes out connected goes into state, and an effect then greets it and opens its details.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t } from '@/i18n'
import {
  CONNECTOR,
  CONNECTOR_CONFIG,
  CONNECTOR_STATUS,
  connectorName,
  useConnectors,
  type Connector,
  type ConnectorConnection,
  type ConnectorProvider,
} from '@/services/connectors'
import { useCalendarConnection, type CalendarConnection } from '@/services/google-calendar'
import { useAddDriveFiles } from './use-add-drive-files'
import { useConnectorConsent } from './use-connector-consent'
import { useDisconnecting } from './use-disconnecting'

type Status = ConnectorConnection['status']

/**
 * Two calendar statuses, `needs_reconnect` and `revoked`, become the same lost access. The
 * `Record` makes the compiler demand an entry for any status that is added.
 */
const STATUS_OF_CALENDAR: Record<CalendarConnection['status'], Status> = {
  not_connected: CONNECTOR_STATUS.notConnected,
  connected: CONNECTOR_STATUS.connected,
  needs_reconnect: CONNECTOR_STATUS.accessLost,
  revoked: CONNECTOR_STATUS.accessLost,
}

type ConnectorControlsOptions = {
  entryPoint: 'settings' | 'chat_suggestion'
  /** The chat that asks for the connection, and to which the outcome leads back. */
  chatId?: number
  /** Whose details are open, for a screen that has them. */
  openConnector?: Connector
  onOpenConnector?: (connector: Connector | undefined) => void
}

/** Connects, reconnects and disconnects the services that the assistant may read. */
export function useConnectorControls({
  entryPoint,
  chatId,
  openConnector,
  onOpenConnector,
}: ConnectorControlsOptions) {
  // Wrapped in an object because each new one is a new reference: connecting the same service a
  // second time runs the effect again, which an equal string would not.
  const [newlyConnected, setNewlyConnected] = useState<{ connector: Connector } | null>(null)
  const [preConnectConnector, setPreConnectConnector] = useState<Connector | null>(null)

  const consent = useConnectorConsent({ chatId, onConfirmationMissing: setPreConnectConnector })
  const {
    data: overview,
    isPending: isLoading,
    isError,
    refetch,
  } = useConnectors({ refetchInterval: consent.pollInterval })
  // The calendar's connection is one of its own, which may be of another account.
  const { data: calendar } = useCalendarConnection({ refetchInterval: consent.pollInterval })
  const connectionOf = (connector: Connector) =>
    overview?.connectors.find((connection) => connection.connector === connector)
  // Until the calendar's own data is there, its entry in the overview counts, and without that
  // `notConnected`. A status read before anything has loaded is therefore never undefined.
  const statusOf = (connector: Connector): Status =>
    (connector === CONNECTOR.google_calendar && calendar
      ? STATUS_OF_CALENDAR[calendar.status]
      : connectionOf(connector)?.status) ?? CONNECTOR_STATUS.notConnected
  const accountOf = (provider: ConnectorProvider) =>
    overview?.accounts.find((account) => account.provider === provider)

  const connected = consent
    .settle(statusOf)
    .find((connector) => statusOf(connector) === CONNECTOR_STATUS.connected)
  // Sets state while rendering, so React renders again at once. This comes to rest only because a
  // settled connector is not expected from `settle` a second time.
  if (connected) setNewlyConnected({ connector: connected })
  // An effect event sees the latest `onOpenConnector` without being a dependency, so a new
  // callback on a later render does not repeat the toast.
  const welcome = useEffectEvent((connector: Connector) => {
    toast.success(t('settings.connections.connectedToast', { product: connectorName(connector) }))
    onOpenConnector?.(connector)
  })
  useEffect(() => {
    if (newlyConnected) welcome(newlyConnected.connector)
  }, [newlyConnected])

  const begin = (connector: Connector) => consent.begin(connector, statusOf(connector))
  const addDriveFiles = useAddDriveFiles(chatId)
  const disconnecting = useDisconnecting()

  return {
    isLoading,
    isError,
    retry: () => void refetch(),
    overview,
    statusOf,
    accountOf,
    emailOf: (connector: Connector) =>
      connector === CONNECTOR.google_calendar
        ? (calendar?.providerAccountEmail ?? undefined)
        : accountOf(CONNECTOR_CONFIG[connector].provider)?.email,
    grantedScopesOf: (connector: Connector) => connectionOf(connector)?.grantedScopes,
    isConnecting: (connector: Connector) =>
      consent.isStarting(connector) || consent.waitingFor(connector) !== undefined,
    requestConnect: (connector: Connector) => {
      track(ANALYTICS_EVENT.CONNECTOR_CONNECT_STARTED, { connector, entry_point: entryPoint })
      const { asksForBaa, provider } = CONNECTOR_CONFIG[connector]
      const isNew = statusOf(connector) === CONNECTOR_STATUS.notConnected
      // A service that lost access goes straight to the consent if no agreement is asked for or
      // its account has a date. Without that date, or without an account, the question comes first
      // again.
      if (isNew || (asksForBaa && !accountOf(provider)?.baaConfirmedAt)) setPreConnectConnector(connector)
      else begin(connector)
    },
    preConnectConnector,
    continueWithProvider: (connector: Connector) => {
      setPreConnectConnector(null)
      begin(connector)
    },
    closePreConnect: () => setPreConnectConnector(null),
    cancelConnecting: (connector: Connector) => consent.cancel(connector),
    openConnector,
    openDetail: (connector: Connector) => onOpenConnector?.(connector),
    // Undefined stands for no open details. The hook keeps no state for them, so the screen has to
    // pass the change back as `openConnector`.
    closeDetail: () => onOpenConnector?.(undefined),
    ...disconnecting,
    addDriveFiles,
  }
}

/**
 * Follows from what the hook returns, so a change there reaches each component that takes the
 * controls as a prop.
 */
export type ConnectorControls = ReturnType<typeof useConnectorControls>
