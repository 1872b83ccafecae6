import { useState } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import type { Chat } from '../chats/chat'
import { chatKeys, chatQueries } from '../chats/queries'
import { stopChatMessage } from '../stream/requests'
import { createEmptyTurn } from './chat-turn'
import type { ChatStream } from './use-chat-stream'

/** What a thread and a composer need of a turn that is being written. */
export type OngoingTurn = Pick<ChatStream, 'isStopping' | 'isStreaming' | 'pendingTurn'> & {
  stop: () => void
}

const RESUMED_TURN = { ...createEmptyTurn(''), isFollowUp: true }

const newestQuestion = ({ messages = [] }: Chat) => messages.findLast(({ role }) => role === 'user')?.id

/** Shows a turn that the backend still writes without a stream to this page: after a reload, or for another window. */
export function useOngoingTurn({ chat, live }: { chat: Chat | undefined; live: OngoingTurn }): OngoingTurn {
  const [stopped, setStopped] = useState<{ chatId: number; question?: number } | null>(null)
  if (!chat?.turnInProgress || live.isStreaming || live.pendingTurn) {
    if (stopped !== null) setStopped(null)
    return live
  }
  const { id: chatId } = chat
  const question = newestQuestion(chat)
  return {
    isStopping: stopped?.chatId === chatId && stopped.question === question,
    isStreaming: true,
    pendingTurn: RESUMED_TURN,
    stop: () => {
      setStopped({ chatId, question })
      void stopAnswerTo(question, chatId)
        .catch(() => setStopped(null))
        .then(() => queryClient.invalidateQueries({ queryKey: chatKeys.detail(chatId) }))
    },
  }
}

/** The other window may have its answer and have asked the next question, which nobody here has seen. */
async function stopAnswerTo(question: number | undefined, chatId: number) {
  const chat = await readNow(chatQueries.detail(chatId))
  if (newestQuestion(chat) === question) await stopChatMessage(chatId)
}
