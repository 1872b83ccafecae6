import { Icons } from '@/components/kit/foundations/icons'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import type { Chat } from '@/services/assistant'
import { ChatHistorySection } from './chat-history-section'
import type { ChatListQuery } from './chat-list'
import { ChatListItem } from './chat-list-item'
import type { ChatRowActions } from './use-chat-row-actions'

interface GeneralChatsProps {
  query: ChatListQuery
  chats: readonly Chat[]
  actions: ChatRowActions
  isOpen: boolean
  onToggle: () => void
}

/** The chats about the whole practice. */
export const GeneralChats = ({ chats, actions, ...section }: GeneralChatsProps) => (
  <ChatHistorySection
    icon={Icons.MessageCircle}
    label={t('sidebar.generalGroup')}
    toggleLabel={t('sidebar.showGeneralChats')}
    emptyText={t('sidebar.noGeneralChats')}
    showMoreLabel={t('sidebar.showMoreGeneralChats')}
    {...section}
  >
    {chats.map((chat, index) => (
      <ChatListItem
        key={chat.id}
        chat={chat}
        actions={actions}
        opening={{ entryPoint: CHAT_ENTRY_POINT.SIDEBAR_GENERAL, position: index + 1 }}
      />
    ))}
  </ChatHistorySection>
)
