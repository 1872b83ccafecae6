import { createContext, use } from 'react'
import type { ConnectorChatEvent } from '@/services/connectors'

interface ConnectorTurn {
  /** Tells the assistant of a connection or of picked files, as a turn of its own. */
  sendEvent: (event: ConnectorChatEvent) => void
}

/** The chat in which something is offered. */
export const ConnectorTurnContext = createContext<ConnectorTurn>({
  sendEvent: () => {
    throw new Error('useConnectorTurn needs a ConnectorTurnContext')
  },
})

export const useConnectorTurn = () => use(ConnectorTurnContext)
