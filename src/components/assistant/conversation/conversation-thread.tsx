import { ConnectorTurnContext } from '../actions/connector-turn'
import { ChatThread } from '../thread/chat-thread'
import { ChatThreadSkeleton } from '../thread/chat-thread-skeleton'
import type { Conversation } from './use-conversation'

export const ConversationThread = ({ conversation }: { conversation: Conversation }) =>
  conversation.isLoading ? (
    <ChatThreadSkeleton />
  ) : (
    <ConnectorTurnContext value={{ sendEvent: conversation.sendEvent }}>
      <ChatThread
        chatId={conversation.chatId}
        messages={conversation.messages}
        patientId={conversation.patientId}
        pendingTurn={conversation.turn.pendingTurn}
        isStreaming={conversation.turn.isStreaming}
        isStopping={conversation.turn.isStopping}
        onRetry={conversation.retry}
      />
    </ConnectorTurnContext>
  )
