import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import type { ChatMessage, OngoingTurn } from '@/services/assistant'
import { copyAsRead } from '@/utils/markup/copy-as-read'
import { SourceOpenerProvider } from '../citations/source-opener'
import { pendingMessages } from './thread-message'
import { ThreadTurn } from './thread-turn'
import { canContinue, groupTurns, retryRequestOf, type RetryRequest } from './turns'
import { useFirstDrawnTurn } from './use-first-drawn-turn'
import { useHeldMessages } from './use-held-messages'
import { useStickToBottom } from './use-stick-to-bottom'

interface ChatThreadProps extends Pick<OngoingTurn, 'isStopping' | 'pendingTurn'> {
  /** Null until the first message has made the chat. */
  chatId: number | null
  messages: readonly ChatMessage[]
  patientId: number | null
  onRetry?: (request: RetryRequest) => void
}

/** A conversation, with the answer that is being written at its end. Stands inside a `ThreadScrollArea`. */
export function ChatThread({
  chatId,
  patientId,
  pendingTurn,
  isStopping,
  onRetry,
  ...rest
}: ChatThreadProps) {
  const messages = useHeldMessages(rest.messages, pendingTurn)
  const { content, isAwayFromBottom, scrollToBottom } = useStickToBottom({ chatId, messages, pendingTurn })
  const turns = groupTurns([...messages, ...pendingMessages(pendingTurn, isStopping)])
  const firstDrawn = useFirstDrawnTurn(turns.length)

  const retryRequest = retryRequestOf(messages)
  const mayAsk = onRetry !== undefined && pendingTurn === null

  return (
    <SourceOpenerProvider patientId={patientId}>
      <div
        ref={content}
        data-slot="chat-thread"
        className="@container ph-no-capture space-y-8"
        onCopy={copyAsRead}
      >
        {turns.map((turn, index) => {
          if (index < firstDrawn) return null
          const isLast = index === turns.length - 1
          const isAsked = isLast && mayAsk
          return (
            <ThreadTurn
              key={index}
              chatId={chatId}
              messages={turn}
              patientId={patientId}
              isLast={isLast}
              onContinue={
                isAsked && canContinue(messages.at(-1)) ? () => onRetry?.({ kind: 'continue' }) : undefined
              }
              onRetry={isAsked && retryRequest ? () => onRetry?.(retryRequest) : undefined}
            />
          )
        })}
      </div>
      {isAwayFromBottom && <JumpToLatestButton onClick={scrollToBottom} />}
    </SourceOpenerProvider>
  )
}

const JumpToLatestButton = ({ onClick }: { onClick: () => void }) => (
  <div className="pointer-events-none sticky bottom-4 z-10 flex h-0 items-end justify-center">
    <Tooltip.Root>
      <Tooltip.Trigger asChild>
        <IconButton
          variant="secondary"
          size="sm"
          icon={<Icons.ArrowDown />}
          aria-label={t('chat.jumpToLatest')}
          className="pointer-events-auto rounded-full shadow-md"
          onClick={onClick}
        />
      </Tooltip.Trigger>
      <Tooltip.Content>{t('chat.jumpToLatest')}</Tooltip.Content>
    </Tooltip.Root>
  </div>
)
