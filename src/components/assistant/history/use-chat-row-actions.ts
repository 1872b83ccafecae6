import { useState } from 'react'
import { useRenameChat, type Chat } from '@/services/assistant'

export interface ChatRowActions {
  activeChatId: number | undefined
  /** The chat whose title is being edited. */
  renamingId: number | null
  startRename: (chatId: number) => void
  cancelRename: () => void
  commitRename: (chatId: number, title: string) => void
  requestDelete: (chat: Chat) => void
}

/** What the rows of one list share: only one title is edited at a time, and one dialog asks before deleting. */
export function useChatRowActions(
  activeChatId: number | undefined,
  requestDelete: (chat: Chat) => void,
): ChatRowActions {
  const [renamingId, setRenamingId] = useState<number | null>(null)
  const { mutate: rename } = useRenameChat()
  return {
    activeChatId,
    renamingId,
    startRename: setRenamingId,
    cancelRename: () => setRenamingId(null),
    commitRename(chatId, title) {
      setRenamingId(null)
      rename({ chatId, title })
    },
    requestDelete,
  }
}
