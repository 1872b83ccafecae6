import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { isApiFailure } from '@/config/backend/api-error-code'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { useTimeLimit } from '@/hooks/use-time-limit'
import { t } from '@/i18n'
import {
  CONNECTOR,
  CONNECTOR_CONFIG,
  CONNECTOR_STATUS,
  connectorMutations,
  connectorName,
  CONSENT_POLL_MS,
  CONSENT_WAIT_LIMIT_MS,
  invalidateConnectorOverview,
  openAuthorization,
  saveConnectorChatReturn,
  useConnectors,
  useDisconnectConnector,
  useDriveAccessRequestStore,
  useDrivePicker,
  type Connector,
  type ConnectorConnection,
  type ConnectorProvider,
} from '@/services/connectors'
import { googleCalendarMutations, useDisconnectCalendar } from '@/services/google-calendar'
import { getClientType, IS_DESKTOP_APP } from '@/utils/client-environment'

type Status = ConnectorConnection['status']

type ConnectorControlsOptions = {
  entryPoint: 'settings' | 'chat_suggestion'
  /** The chat that asks for the connection, and to which the outcome leads back. */
  chatId?: number
  /** Whose details are open at first. */
  initialConnector?: Connector
}

/** Connects, reconnects and disconnects the services that the assistant may read. */
export function useConnectorControls({ entryPoint, chatId, initialConnector }: ConnectorControlsOptions) {
  /** Consent pages that are open in the system browser, and how each connector stood before. */
  const [pending, setPending] = useState<{ connector: Connector; fromStatus: Status }[]>([])
  const [newlyConnected, setNewlyConnected] = useState<{ connector: Connector } | null>(null)
  const [preConnectConnector, setPreConnectConnector] = useState<Connector | null>(null)
  const [openConnector, setOpenConnector] = useState(initialConnector ?? null)

  const {
    data: overview,
    isPending: isLoading,
    isError,
    refetch,
  } = useConnectors({ refetchInterval: pending.length > 0 && CONSENT_POLL_MS })
  const connectionOf = (connector: Connector) =>
    overview?.connectors.find((connection) => connection.connector === connector)
  const statusOf = (connector: Connector): Status =>
    connectionOf(connector)?.status ?? CONNECTOR_STATUS.notConnected
  const accountOf = (provider: ConnectorProvider) =>
    overview?.accounts.find((account) => account.provider === provider)

  const settled = pending.filter(({ connector, fromStatus }) => statusOf(connector) !== fromStatus)
  if (settled.length > 0) {
    setPending(pending.filter((entry) => !settled.includes(entry)))
    const connected = settled.find(({ connector }) => statusOf(connector) === CONNECTOR_STATUS.connected)
    if (connected) {
      setOpenConnector(connected.connector)
      setNewlyConnected(connected)
    }
  }
  useEffect(() => {
    if (!newlyConnected) return
    const product = connectorName(newlyConnected.connector)
    toast.success(t('settings.connections.connectedToast', { product }))
  }, [newlyConnected])
  useTimeLimit(pending.length > 0, CONSENT_WAIT_LIMIT_MS, () => setPending([]))

  const start = useDomainMutation(openConsentPage, {
    onSuccess: (_, { connector, cancelling: { signal } }) => {
      if (signal.aborted) return
      if (chatId !== undefined) saveConnectorChatReturn(chatId, connector)
      if (IS_DESKTOP_APP) {
        const others = pending.filter((entry) => entry.connector !== connector)
        setPending([...others, { connector, fromStatus: statusOf(connector) }])
      }
    },
    onError: (error, { connector, cancelling: { signal } }) => {
      if (signal.aborted) return
      if (connector !== CONNECTOR.google_calendar && isApiFailure(error, 422, 'baa_confirmation_required')) {
        void invalidateConnectorOverview()
        setPreConnectConnector(connector)
      } else toast.error(t('settings.connections.connectError'))
    },
  })

  const begin = (connector: Connector) => start.mutate({ connector, cancelling: new AbortController() })

  const disconnectCalendar = useDisconnectCalendar({ onSuccess: () => void invalidateConnectorOverview() })
  const disconnectConnector = useDisconnectConnector()

  const { pick } = useDrivePicker()
  const addDriveFiles = () => void pick().catch(() => toast.error(t('settings.connections.pickerError')))
  // In the desktop application the outcome arrives while this page is open.
  const wantsDriveFiles = useDriveAccessRequestStore(({ isRequested }) => isRequested)
  const continueWithPicking = useEffectEvent(() => {
    if (chatId === undefined && useDriveAccessRequestStore.getState().take()) addDriveFiles()
  })
  useEffect(() => {
    if (wantsDriveFiles) continueWithPicking()
  }, [wantsDriveFiles])

  return {
    isLoading,
    isError,
    retry: () => void refetch(),
    overview,
    statusOf,
    accountOf,
    grantedScopesOf: (connector: Connector) => connectionOf(connector)?.grantedScopes,
    isConnecting: (connector: Connector) =>
      (start.isPending && start.variables.connector === connector) ||
      pending.some((entry) => entry.connector === connector),
    requestConnect: (connector: Connector) => {
      track(ANALYTICS_EVENT.CONNECTOR_CONNECT_STARTED, { connector, entry_point: entryPoint })
      const { asksForBaa, provider } = CONNECTOR_CONFIG[connector]
      const isNew = statusOf(connector) === CONNECTOR_STATUS.notConnected
      if (isNew || (asksForBaa && !accountOf(provider)?.baaConfirmedAt)) setPreConnectConnector(connector)
      else begin(connector)
    },
    preConnectConnector,
    continueWithProvider: (connector: Connector) => {
      setPreConnectConnector(null)
      begin(connector)
    },
    closePreConnect: () => setPreConnectConnector(null),
    cancelConnecting: (connector: Connector) => {
      if (start.variables?.connector === connector) {
        start.variables.cancelling.abort()
        start.reset()
      }
      setPending(pending.filter((entry) => entry.connector !== connector))
    },
    openConnector,
    openDetail: (connector: Connector) => setOpenConnector(connector),
    closeDetail: () => setOpenConnector(null),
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
    addDriveFiles,
  }
}

export type ConnectorControls = ReturnType<typeof useConnectorControls>

type ConsentStart = { connector: Connector; cancelling: AbortController }

/** An answer that comes after the user has cancelled leads nowhere. */
async function openConsentPage({ connector, cancelling: { signal } }: ConsentStart) {
  const client = getClientType()
  const { authorizationUrl } =
    connector === CONNECTOR.google_calendar
      ? await googleCalendarMutations.startCalendarConnection({ client })
      : await connectorMutations.connect({ connector, client, baaConfirmed: true })
  if (!signal.aborted) openAuthorization(authorizationUrl)
}
