import { useState } from 'react'
import { queryClient } from '@/config/queries/query-client'
import type { Chat } from '../chats/chat'
import { chatKeys } from '../chats/queries'
import { stopChatMessage } from '../stream/requests'
import { createEmptyTurn } from './chat-turn'
import type { ChatStream } from './use-chat-stream'

/** What a thread and a composer need of a turn that is being written. */
export type OngoingTurn = Pick<ChatStream, 'isStopping' | 'isStreaming' | 'pendingTurn'> & {
  stop: () => void
}

const RESUMED_TURN = { ...createEmptyTurn(''), isFollowUp: true }

/** Shows a turn that the backend still writes without a stream to this page, after a reload for example. */
export function useOngoingTurn({ chat, live }: { chat: Chat | undefined; live: OngoingTurn }): OngoingTurn {
  const [stoppedChat, setStoppedChat] = useState<number | null>(null)
  const resumed = chat?.turnInProgress && !live.isStreaming && !live.pendingTurn ? chat.id : null
  if (stoppedChat !== null && stoppedChat !== resumed) setStoppedChat(null)
  if (resumed === null) return live
  return {
    isStopping: stoppedChat === resumed,
    isStreaming: true,
    pendingTurn: RESUMED_TURN,
    stop: () => {
      setStoppedChat(resumed)
      void stopChatMessage(resumed)
        .catch(() => {})
        .then(() => queryClient.invalidateQueries({ queryKey: chatKeys.detail(resumed) }))
    },
  }
}
