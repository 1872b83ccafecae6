import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { takeConnectorChatReturn, useConnectorChatEventStore } from './chat-return'
import { useDriveAccessRequestStore } from './drive-access-request'
import { CONNECTOR_STATUS, fileConnectorSchema, type Connector, type ConnectorConnection } from './records'
import { isDriveWithoutFullAccess } from './scopes'

export const connectorName = (connector: Connector) => t(`settings.connections.products.${connector}.name`)

/** Leads back to the chat that asked for the connection; says whether one did. */
export function useConnectorChatReturn() {
  const navigate = useNavigate()
  return (connection: ConnectorConnection): boolean => {
    const chatReturn = takeConnectorChatReturn(connection.connector)
    const connector = fileConnectorSchema.safeParse(connection.connector).data
    if (!chatReturn || !connector || connection.status !== CONNECTOR_STATUS.connected) return false

    const { chatId } = chatReturn
    useConnectorChatEventStore.getState().set({
      chatId,
      event: { kind: 'connector_connected', connector },
      pickDriveFilesFirst: isDriveWithoutFullAccess(connection),
    })
    void navigate({ to: '/chat', search: { chatId }, replace: true })
    return true
  }
}

/** What follows a finished consent flow: the chat that waits for it, else the settings. */
export function useConnectorResultHandler({ announce = false, replace = false } = {}) {
  const navigate = useNavigate()
  const returnToChat = useConnectorChatReturn()
  return (connection: ConnectorConnection) => {
    const { connector, status } = connection
    const isConnected = status === CONNECTOR_STATUS.connected
    if (announce && isConnected) {
      toast.success(t('settings.connections.connectedToast', { product: connectorName(connector) }))
    }
    if (returnToChat(connection)) return
    if (isDriveWithoutFullAccess(connection)) useDriveAccessRequestStore.getState().request()
    void navigate({ to: '/settings/connections', search: isConnected ? { connector } : {}, replace })
  }
}
