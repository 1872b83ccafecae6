import { memo } from 'react'
import { cn } from 'tailwind-variants'
import { isSameList } from '@/utils/same-list'
import { ThreadAnswer } from './thread-answer'
import { isPendingAnswer, type ThreadMessage } from './thread-message'
import { UserBubble } from './user-bubble'

interface ThreadTurnProps {
  chatId: number | null
  messages: readonly ThreadMessage[]
  patientId: number | null
  isLast: boolean
  /** Only for the last turn, and while nothing is being written. */
  onContinue?: () => void
  onRetry?: () => void
}

/** Remembered: while an answer grows, none of the older ones is drawn again. */
export const ThreadTurn = memo(
  ({ chatId, messages, patientId, isLast, onContinue, onRetry }: ThreadTurnProps) => (
    <div
      data-slot={isPendingAnswer(messages.at(-1)) ? 'pending-turn' : 'thread-turn'}
      className={cn('space-y-6', !isLast && 'skip-unseen')}
    >
      {messages.map((message, index) => {
        if (message.role === 'user') {
          return <UserBubble key={index} message={message} patientId={patientId} />
        }
        const isLatest = isLast && index === messages.length - 1
        return (
          <ThreadAnswer
            key={index}
            message={message}
            chatId={chatId}
            isLatest={isLatest}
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
    shown.onContinue === next.onContinue &&
    shown.onRetry === next.onRetry,
)
