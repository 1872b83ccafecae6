import { useRef, useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Popover } from '@/components/kit/overlays/popover'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import type { ChatListFilter } from '@/services/assistant'
import { ChatHistoryList, type ChatHistoryListProps } from './chat-history-list'
import { leaveEscapeToTitleInput } from './chat-title-input'

interface ChatHistoryPopoverProps extends ChatHistoryListProps {
  filter: ChatListFilter
}

/** Earlier chats, in the header of the assistant's panel. */
export function ChatHistoryPopover({ onSelect, ...list }: ChatHistoryPopoverProps) {
  const trigger = useRef<HTMLButtonElement>(null)
  const [isOpen, setOpen] = useState(false)
  const [panel, setPanel] = useState<Element | null>(null)
  return (
    <Popover.Root
      open={isOpen}
      onOpenChange={(isOpening) => {
        setPanel(trigger.current?.closest('[data-shell-assistant-panel]') ?? null)
        setOpen(isOpening)
      }}
    >
      <Tooltip.Root>
        <Tooltip.Trigger asChild>
          <Popover.Trigger asChild>
            <IconButton ref={trigger} size="sm" icon={<Icons.History />} aria-label={t('chat.history')} />
          </Popover.Trigger>
        </Tooltip.Trigger>
        <Tooltip.Content>{t('chat.history')}</Tooltip.Content>
      </Tooltip.Root>
      <Popover.Content
        align="end"
        aria-label={t('chat.history')}
        collisionBoundary={panel}
        collisionPadding={12}
        className="ph-no-capture grid grid-cols-1 gap-2 p-2"
        onEscapeKeyDown={leaveEscapeToTitleInput}
      >
        <ChatHistoryList
          onSelect={(chatId) => {
            setOpen(false)
            onSelect(chatId)
          }}
          {...list}
        />
      </Popover.Content>
    </Popover.Root>
  )
}
