import { useMatch } from '@tanstack/react-router'
import { useChat } from '@/services/assistant'

/** Which chat or patient the chat page shows; nothing on other pages. */
export const useChatPageSearch = (): { chatId?: number; patientId?: number } =>
  useMatch({ from: '/_private/chat', shouldThrow: false, select: ({ search }) => search }) ?? {}

/** The chat that the chat page shows. The page itself reads it again while the backend works on it. */
export const useChatOfPage = (chatId: number | undefined) =>
  useChat(chatId ?? null, { refetchInterval: false })
