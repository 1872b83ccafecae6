import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { Input } from '@/components/kit/forms/input'
import { t } from '@/i18n'
import { useChatList, useDeleteChat, type Chat, type ChatListFilter } from '@/services/assistant'
import { holdsTyped } from '@/utils/search-text'
import { ChatHistoryRow } from './chat-history-row'
import { ChatListError } from './chat-list-error'
import { DeleteChatDialog } from './delete-chat-dialog'
import { useChatRowActions } from './use-chat-row-actions'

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
  const { data, error, isPending, refetch } = useChatList({ filter, page: 1 })
  const chats = (data?.data ?? []).filter((chat) => holdsTyped(searchedText(chat), search))
  const hint = chats.length === 0 && !error && hintText({ isPending, isSearching: search.trim() !== '' })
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
      <div className="max-h-64 overflow-y-auto" aria-busy={isPending}>
        <ChatListError error={error} onRetry={() => void refetch()} />
        {hint && (
          <p role="status" className="px-2 py-3 text-center text-sm text-base-foreground-muted">
            {hint}
          </p>
        )}
        <ul className="grid grid-cols-1 gap-0.5">
          {chats.map((chat) => (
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

function hintText({ isPending, isSearching }: { isPending: boolean; isSearching: boolean }) {
  if (isPending) return t('chat.historyLoading')
  return t(isSearching ? 'chat.historyNoMatch' : 'chat.historyEmpty')
}
