import { useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { useRenameChat, type Chat } from '@/services/assistant'
import { ChatTitleInput } from '../history/chat-title-input'

/** The title of a chat, renamed with a click. New chats get theirs some time after the first answer. */
export function EditableChatTitle({ chat: { id: chatId, title } }: { chat: Pick<Chat, 'id' | 'title'> }) {
  const [isEditing, setIsEditing] = useState(false)
  const { mutate: rename } = useRenameChat()
  if (!title) return null
  if (isEditing) {
    return (
      <div className="w-72 max-w-full">
        <ChatTitleInput
          initialTitle={title}
          onCommit={(title) => {
            setIsEditing(false)
            rename({ chatId, title })
          }}
          onCancel={() => setIsEditing(false)}
        />
      </div>
    )
  }
  return (
    <Button
      variant="tertiary"
      size="sm"
      className="ph-no-capture min-w-0 shrink cursor-text print:inline-flex"
      aria-label={`${t('chat.rename')}: ${title}`}
      onClick={() => setIsEditing(true)}
    >
      <span className="truncate">{title}</span>
    </Button>
  )
}
