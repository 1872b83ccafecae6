import { useState } from 'react'
import type { ChatTurn } from '@/services/assistant'
import { turnKey } from './use-held-messages'

/** Steps that the clinician opened during a turn stay open when the stored answer takes its place. */
export function useKeptRun(chatId: number | null, pendingTurn: ChatTurn | null) {
  const key = turnKey(pendingTurn)
  const [kept, setKept] = useState({ key, chatId, isOpen: false })
  const isNewTurn = key !== null && key !== kept.key
  const isOtherChat = key === null && chatId !== kept.chatId
  if (isNewTurn || isOtherChat) setKept({ key: key ?? kept.key, chatId, isOpen: false })
  // The chat of the first message gets its number during the turn.
  else if (chatId !== kept.chatId) setKept({ ...kept, chatId })
  return {
    isRunKeptOpen: key === null && kept.isOpen,
    keepRun: (isOpen: boolean) => setKept({ ...kept, isOpen }),
  }
}
