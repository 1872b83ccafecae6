import { PreConnectDialogHost } from '@/components/connections/connector-pre-connect-dialog'
import { useConnectorControls } from '@/components/connections/use-connector-controls'
import { Icons } from '@/components/kit/foundations/icons'
import { track } from '@/config/analytics'
import { CHAT_SUGGESTED_ACTION } from '@/config/analytics/values'
import type { SuggestedAction } from '@/services/assistant'
import { CONNECTOR_STATUS } from '@/services/connectors'
import { CONNECTOR_ICONS } from '../citations/connector-icons'
import { SuggestedActionButton } from './suggested-action-button'

interface ConnectConnectorActionProps {
  action: Extract<SuggestedAction, { kind: 'connect_connector' }>
  chatId: number | null
}

/** Connects what the assistant would like to read; gone as soon as it may. */
export function ConnectConnectorAction({
  action: { connector, label },
  chatId,
}: ConnectConnectorActionProps) {
  const controls = useConnectorControls({ entryPoint: 'chat_suggestion', chatId: chatId ?? undefined })
  const Logo = Icons[CONNECTOR_ICONS[connector]]
  if (controls.statusOf(connector) === CONNECTOR_STATUS.connected) return null
  return (
    <>
      <SuggestedActionButton
        icon={<Logo />}
        label={label}
        isExternal
        isDisabled={controls.isConnecting(connector)}
        onClick={() => {
          track('chat_suggested_action_clicked', {
            chat_id: chatId,
            action_type: CHAT_SUGGESTED_ACTION.CONNECT,
          })
          controls.requestConnect(connector)
        }}
      />
      <PreConnectDialogHost controls={controls} />
    </>
  )
}
