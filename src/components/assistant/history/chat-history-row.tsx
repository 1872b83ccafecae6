import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { formatRelativeTimestamp } from '@/i18n/dates'
import type { Chat } from '@/services/assistant'
import { ChatTitleInput } from './chat-title-input'
import { ROW_ACTIONS } from './rail-looks'
import type { ChatRowActions } from './use-chat-row-actions'

interface ChatHistoryRowProps {
  chat: Chat
  actions: ChatRowActions
  onSelect: (chatId: number) => void
}

export function ChatHistoryRow({ chat, actions, onSelect }: ChatHistoryRowProps) {
  const today = useToday()
  if (actions.renamingId === chat.id) {
    return (
      <li className="p-1">
        <ChatTitleInput
          initialTitle={chat.title ?? ''}
          onCommit={(title) => actions.commitRename(chat.id, title)}
          onCancel={actions.cancelRename}
        />
      </li>
    )
  }
  const isSelected = chat.id === actions.activeChatId
  return (
    <li
      data-selected={isSelected || undefined}
      className="group flex items-center rounded-md pr-1 hover:bg-base-background-hover data-selected:bg-brand-background-subtle"
    >
      <button
        type="button"
        aria-current={isSelected || undefined}
        className="grid min-w-0 grow grid-cols-1 rounded-md px-2 py-1.5 text-left focus-ring-inset"
        onClick={() => onSelect(chat.id)}
      >
        <span className="truncate font-medium">{chat.title || t('chat.newChat')}</span>{' '}
        <span className="text-xs text-base-foreground-muted">
          {formatRelativeTimestamp(chat.lastMessageAt, today)}
        </span>
      </button>
      <span className={ROW_ACTIONS}>
        <IconButton
          size="xs"
          icon={<Icons.Pencil />}
          aria-label={t('chat.rename')}
          onClick={() => actions.startRename(chat.id)}
        />
        <IconButton
          size="xs"
          icon={<Icons.Trash />}
          aria-label={t('chat.delete')}
          onClick={() => actions.requestDelete(chat)}
        />
      </span>
    </li>
  )
}
