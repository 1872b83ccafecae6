import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import { patientAtChatAddress, type Chat } from '@/services/assistant'
import { ChatListError } from './chat-list-error'
import { CommandDialog } from './command-dialog'
import { useChatPageSearch } from './use-chat-page-search'
import { useSearchedChats } from './use-searched-chats'

interface ChatSearchDialogProps {
  open: boolean
  onOpenChange: (isOpen: boolean) => void
}

export function ChatSearchDialog({ open, onOpenChange }: ChatSearchDialogProps) {
  const navigate = useNavigate()
  const address = useChatPageSearch()
  const [typed, setTyped] = useState('')
  const { chats, error, isLooking, retry } = useSearchedChats(undefined, open && typed.trim() !== '')
  return (
    <CommandDialog
      open={open}
      onOpenChange={onOpenChange}
      title={t('sidebar.chatSearch.title')}
      placeholder={t('sidebar.chatSearch.placeholder')}
      emptyLabel={t(isLooking ? 'chat.historyLoading' : 'sidebar.chatSearch.empty')}
      onType={setTyped}
      primaryAction={{
        icon: Icons.Plus,
        label: t('sidebar.newChat'),
        onSelect() {
          const patientId = patientAtChatAddress(address)
          onOpenChange(false)
          void navigate({
            to: '/chat',
            search: patientId === null ? {} : { patientId },
            state: { chatOpening: { entryPoint: CHAT_ENTRY_POINT.NEW } },
          })
        },
      }}
      items={chats.map(toItem)}
      onSelect={(chatId) => {
        const chat = chats.find(({ id }) => id === chatId)
        onOpenChange(false)
        void navigate({
          to: '/chat',
          search: { chatId, patientId: chat?.patientId ?? undefined },
          state: { chatOpening: { entryPoint: CHAT_ENTRY_POINT.SEARCH } },
        })
      }}
    >
      <ChatListError error={error} onRetry={retry} />
    </CommandDialog>
  )
}

function toItem({ id, title, patient, lastMessageAt, updatedAt }: Chat) {
  const label = title || t('chat.untitled')
  return {
    id,
    label,
    meta: patient?.name,
    icon: Icons.MessageCircle,
    date: lastMessageAt ?? updatedAt,
    value: `${label} ${patient?.name ?? ''}`,
  }
}
