import { useEffect, useRef, useState } from 'react'
import type { ConnectorChatEvent } from '@/services/connectors'
import { ConnectorTurnContext } from '../actions/connector-turn'
import { ChatThread } from '../thread/chat-thread'
import { ChatThreadSkeleton } from '../thread/chat-thread-skeleton'
import type { Conversation } from './use-conversation'

export function ConversationThread({ conversation }: { conversation: Conversation }) {
  const connectorTurn = useStableSendEvent(conversation.sending.sendEvent)
  if (conversation.isLoading) return <ChatThreadSkeleton />
  return (
    <ConnectorTurnContext value={connectorTurn}>
      <ChatThread
        chatId={conversation.chatId}
        messages={conversation.messages}
        patientId={conversation.patientId}
        pendingTurn={conversation.turn.pendingTurn}
        isStopping={conversation.turn.isStopping}
        onRetry={conversation.sending.retry}
      />
    </ConnectorTurnContext>
  )
}

/** Stays the same while an answer grows: a new value with each word would make every message look for it again. */
function useStableSendEvent(sendEvent: Conversation['sending']['sendEvent']) {
  const latest = useRef(sendEvent)
  useEffect(() => {
    latest.current = sendEvent
  })
  const [connectorTurn] = useState(() => ({
    sendEvent: (event: ConnectorChatEvent) => latest.current(event),
  }))
  return connectorTurn
}
