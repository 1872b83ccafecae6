import { Link } from '@tanstack/react-router'
import { t } from '@/i18n'
import type { Chat, ChatOpening } from '@/services/assistant'
import { ChatRowMenu } from './chat-row-menu'
import { ChatTitleInput } from './chat-title-input'
import { RAIL_LINK, RAIL_ROW, ROW_ACTIONS } from './rail-looks'
import type { ChatRowActions } from './use-chat-row-actions'
import { prefetchChat, useHoverPrefetch } from './use-hover-prefetch'

interface ChatListItemProps {
  chat: Chat
  actions: ChatRowActions
  opening: ChatOpening
}

export function ChatListItem({ chat, actions, opening }: ChatListItemProps) {
  const isSelected = chat.id === actions.activeChatId
  const hoverHandlers = useHoverPrefetch(() => prefetchChat(chat.id), !isSelected)
  if (actions.renamingId === chat.id) {
    return (
      <li className="py-0.5">
        <ChatTitleInput
          initialTitle={chat.title ?? ''}
          onCommit={(title) => actions.commitRename(chat.id, title)}
          onCancel={actions.cancelRename}
        />
      </li>
    )
  }
  const title = chat.title || t('chat.newChat')
  return (
    <li data-selected={isSelected || undefined} className={RAIL_ROW}>
      <Link
        to="/chat"
        search={{ chatId: chat.id, patientId: chat.patientId ?? undefined }}
        state={{ chatOpening: opening }}
        className={RAIL_LINK}
        {...hoverHandlers}
      >
        <span className="truncate">{title}</span>
      </Link>
      <span className={ROW_ACTIONS}>
        <ChatRowMenu
          label={t('chat.options', { title })}
          onRename={() => actions.startRename(chat.id)}
          onDelete={() => actions.requestDelete(chat)}
        />
      </span>
    </li>
  )
}
