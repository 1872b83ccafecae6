import { useNavigate } from '@tanstack/react-router'
import { flushSync } from 'react-dom'
import type { ChatEntryPoint } from '@/config/analytics/values'
import { nextDraft, type ChatPageDraft } from './drafts'

/** From where a chat was opened; travels in the state of the address. */
export interface ChatOpening {
  entryPoint: ChatEntryPoint
  position?: number
}

declare module '@tanstack/react-router' {
  interface HistoryState {
    chatOpening?: ChatOpening
  }
}

/** Leads to a new chat with what has been written so far. */
export function useOpenChatPage(chatOpening?: ChatOpening) {
  const navigate = useNavigate()
  return (draft: ChatPageDraft, beforeNavigate?: () => void) => {
    const { delivery, message, files, patientId } = draft
    const hasContent = message.trim() !== '' || files.length > 0
    if (hasContent || delivery === 'compose') {
      nextDraft({ chatId: null, patientId }).handOver(draft)
    }
    if (beforeNavigate) flushSync(beforeNavigate)
    void navigate({
      to: '/chat',
      search: patientId === null ? {} : { patientId },
      viewTransition: true,
      ...(chatOpening && { state: { chatOpening } }),
    })
  }
}
