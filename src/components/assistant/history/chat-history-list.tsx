import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import { useDeleteChat, type Chat, type ChatListFilter } from '@/services/assistant'
import { holdsTyped } from '@/utils/texts/search-text'
import { ChatHistoryRow } from './chat-history-row'
import { ChatListError } from './chat-list-error'
import { DeleteChatDialog } from './delete-chat-dialog'
import { useChatRowActions } from './use-chat-row-actions'
import { useSearchedChats } from './use-searched-chats'

export interface ChatHistoryListProps {
  filter: ChatListFilter
  onSelect: (chatId: number) => void
  onDeleted: (chatId: number) => void
  selectedChatId: number | null
}

export function ChatHistoryList({ filter, onSelect, onDeleted, selectedChatId }: ChatHistoryListProps) {
  const [search, setSearch] = useState('')
  const [deleting, setDeleting] = useState<Chat | null>(null)
  const actions = useChatRowActions(selectedChatId ?? undefined, setDeleting)
  const { mutate: deleteChat } = useDeleteChat()
  const isSearching = search.trim() !== ''
  const { chats, error, isLooking, retry } = useSearchedChats(filter, isSearching)
  const found = chats.filter((chat) => holdsTyped(searchedText(chat), search))
  const hint = found.length === 0 && !error && hintText({ isLooking, isSearching })
  return (
    <>
      <Input
        type="search"
        size="sm"
        left={<Icons.Search className="size-4" />}
        aria-label={t('chat.historySearch')}
        placeholder={t('chat.historySearch')}
        value={search}
        onChange={({ target }) => setSearch(target.value)}
      />
      <div className="max-h-64 overflow-y-auto" aria-busy={isLooking}>
        <ChatListError error={error} onRetry={retry} />
        {hint && (
          <p role="status" className="px-2 py-3 text-center text-sm text-base-foreground-muted">
            {hint}
          </p>
        )}
        <ul className="grid grid-cols-1 gap-0.5">
          {found.map((chat) => (
            <ChatHistoryRow key={chat.id} chat={chat} actions={actions} onSelect={onSelect} />
          ))}
        </ul>
      </div>
      <DeleteChatDialog
        chat={deleting}
        onOpenChange={(isOpen) => !isOpen && setDeleting(null)}
        onConfirm={({ id }) => {
          setDeleting(null)
          onDeleted(id)
          deleteChat(id)
        }}
      />
    </>
  )
}

const searchedText = ({ title, patient }: Chat) => `${title ?? ''} ${patient?.name ?? ''}`

function hintText({ isLooking, isSearching }: { isLooking: boolean; isSearching: boolean }) {
  if (isLooking) return t('chat.historyLoading')
  return t(isSearching ? 'chat.historyNoMatch' : 'chat.historyEmpty')
}
