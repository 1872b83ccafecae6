import { memo } from 'react'
import { cn } from 'tailwind-variants'
import type { ChatMessage } from '@/services/assistant'
import { answerOfMessage } from './answer'
import { AssistantMessage } from './assistant-message'
import { UserBubble } from './user-bubble'

interface ThreadTurnProps {
  chatId: number | null
  messages: readonly ChatMessage[]
  patientId: number | null
  isLast: boolean
  isRunInitiallyOpen: boolean
  /** Only for the last turn, and while nothing is being written. */
  onContinue?: () => void
  onRetry?: () => void
}

/** The browser lays out and paints only the turns that are in sight; the others keep their last known height. */
const OUT_OF_SIGHT_IS_FREE =
  '[contain-intrinsic-size:auto_24rem] [content-visibility:auto] [overflow-clip-margin:0.25rem]'

/** Remembered: while an answer grows, none of the older ones is drawn again. */
export const ThreadTurn = memo(
  ({ chatId, messages, patientId, isLast, isRunInitiallyOpen, onContinue, onRetry }: ThreadTurnProps) => (
    <div data-slot="thread-turn" className={cn('space-y-6', !isLast && OUT_OF_SIGHT_IS_FREE)}>
      {messages.map((message, index) => {
        if (message.role === 'user') {
          return <UserBubble key={message.id} message={message} patientId={patientId} />
        }
        const isLatest = isLast && index === messages.length - 1
        return (
          <AssistantMessage
            key={message.id}
            answer={answerOfMessage(message)}
            chatId={chatId}
            isLatest={isLatest}
            isRunInitiallyOpen={isLatest && isRunInitiallyOpen}
            onContinue={isLatest ? onContinue : undefined}
            onRetry={isLatest ? onRetry : undefined}
          />
        )
      })}
    </div>
  ),
  (shown, next) =>
    isSameList(shown.messages, next.messages) &&
    shown.chatId === next.chatId &&
    shown.patientId === next.patientId &&
    shown.isLast === next.isLast &&
    shown.isRunInitiallyOpen === next.isRunInitiallyOpen &&
    shown.onContinue === next.onContinue &&
    shown.onRetry === next.onRetry,
)

const isSameList = (some: readonly unknown[], others: readonly unknown[]) =>
  some.length === others.length && some.every((item, index) => item === others[index])
