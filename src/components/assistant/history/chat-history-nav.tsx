import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useDeleteChat, type Chat } from '@/services/assistant'
import { ChatSearchDialog } from './chat-search-dialog'
import { DeleteChatDialog } from './delete-chat-dialog'
import { GeneralChats } from './general-chats'
import { PatientChats } from './patient-chats'
import { useChatHistory } from './use-chat-history'
import { useChatRowActions } from './use-chat-row-actions'
import { useOpenGroups } from './use-open-groups'
import { useSearchShortcut } from './use-search-shortcut'

/** Every chat that the clinician has had, beside the chat page. */
export function ChatHistoryNav({ showLabel = true }: { showLabel?: boolean }) {
  const navigate = useNavigate()
  const history = useChatHistory()
  const { activeChat } = history
  const open = useOpenGroups(history)
  const [deleting, setDeleting] = useState<Chat | null>(null)
  const { mutate: deleteChat } = useDeleteChat()
  const actions = useChatRowActions(activeChat?.id, setDeleting)
  const [isSearching, setSearching] = useState(false)
  useSearchShortcut(history.hasChats, () => setSearching(true))

  async function confirmDelete({ id, patientId }: Chat) {
    setDeleting(null)
    // The page must not read a chat that is gone.
    if (id === activeChat?.id)
      await navigate({ to: '/chat', search: patientId === null ? {} : { patientId } })
    deleteChat(id)
  }
  return (
    <nav aria-label={t('sidebar.chatHistory')} className="ph-no-capture grid grid-cols-1 gap-1 pb-4">
      <div className="flex min-h-8 items-center justify-between pr-1 pl-2.5 text-xs font-medium text-base-foreground-placeholder">
        {showLabel && t('sidebar.chatHistory')}
        {history.hasChats && (
          <IconButton
            size="xs"
            icon={<Icons.Search />}
            className="ml-auto"
            aria-label={t('sidebar.chatSearch.title')}
            onClick={() => setSearching(true)}
          />
        )}
      </div>
      <GeneralChats
        query={history.generalQuery}
        chats={history.generalChats}
        actions={actions}
        isOpen={open.sections.has('general')}
        onToggle={() => open.toggleSection('general')}
      />
      <PatientChats
        query={history.patientsQuery}
        patients={history.patients}
        activeChat={activeChat}
        actions={actions}
        isOpen={open.sections.has('patients')}
        onToggle={() => open.toggleSection('patients')}
        openPatients={open.patients}
        onTogglePatient={open.togglePatient}
      />
      <ChatSearchDialog open={isSearching} onOpenChange={setSearching} />
      <DeleteChatDialog
        chat={deleting}
        onConfirm={(chat) => void confirmDelete(chat)}
        onOpenChange={(isOpen) => !isOpen && setDeleting(null)}
      />
    </nav>
  )
}
