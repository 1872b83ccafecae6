import { uniqueItemsOfPages } from '@/config/backend/answers'
import { Link } from '@tanstack/react-router'
import { useId, useRef } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import {
  CHAT_SECTION_PAGE_SIZE,
  useInfiniteChatList,
  type Chat,
  type ChatPatientGroup,
} from '@/services/assistant'
import { SectionChevron } from './chat-history-section'
import { ChatList } from './chat-list'
import { ChatListItem } from './chat-list-item'
import { withPinnedChat } from './pinned-chat'
import { RAIL_LINK, RAIL_ROW } from './rail-looks'
import type { ChatRowActions } from './use-chat-row-actions'

/** Known only by an open chat when the patient is on no page that was read. */
export type SidebarPatient = Pick<ChatPatientGroup, 'id' | 'name'> & Partial<ChatPatientGroup>

interface SidebarPatientGroupProps {
  patient: SidebarPatient
  /** The open chat, if it is one of this patient's. */
  pinnedChat: Chat | undefined
  actions: ChatRowActions
  isOpen: boolean
  onToggle: () => void
}

export function SidebarPatientGroup({
  patient: { id: patientId, name, chatCount },
  pinnedChat,
  actions,
  isOpen,
  onToggle,
}: SidebarPatientGroupProps) {
  const listId = useId()
  const toggle = useRef<HTMLButtonElement>(null)
  const query = useInfiniteChatList(
    { filter: { patientId }, perPage: CHAT_SECTION_PAGE_SIZE },
    { enabled: isOpen },
  )
  const chats = withPinnedChat(uniqueItemsOfPages(query.data?.pages), pinnedChat)
  const patient_chat_count = chatCount ?? null
  return (
    <li>
      <div className={RAIL_ROW}>
        <Link
          to="/chat"
          search={{ patientId }}
          state={{ chatOpening: { entryPoint: CHAT_ENTRY_POINT.SIDEBAR_PATIENT_NAME } }}
          activeOptions={{ exact: true }}
          className={RAIL_LINK}
          onClick={() =>
            track(ANALYTICS_EVENT.SIDEBAR_PATIENT_CLICKED, { patient_chat_count, group_was_open: isOpen })
          }
        >
          <span className="truncate">{name}</span>
        </Link>
        <IconButton
          ref={toggle}
          size="xs"
          icon={<SectionChevron isOpen={isOpen} />}
          aria-label={t('sidebar.chatsWith', { name })}
          aria-expanded={isOpen}
          aria-controls={isOpen ? listId : undefined}
          onClick={() => {
            const action = isOpen ? 'collapse' : 'expand'
            track(ANALYTICS_EVENT.SIDEBAR_PATIENT_TOGGLED, { action, patient_chat_count })
            onToggle()
          }}
        />
      </div>
      {isOpen && (
        <ChatList
          id={listId}
          query={query}
          emptyText={t('sidebar.noChatsYet')}
          showMoreLabel={t('sidebar.showMoreChatsWith', { name })}
          skeletonRows={1}
          toggleRef={toggle}
          className="ml-4 border-l border-base-border pb-0 pl-2"
        >
          {chats.map((chat, index) => (
            <ChatListItem
              key={chat.id}
              chat={chat}
              actions={actions}
              opening={{ entryPoint: CHAT_ENTRY_POINT.SIDEBAR_PATIENT_GROUP, position: index + 1 }}
            />
          ))}
        </ChatList>
      )}
    </li>
  )
}
