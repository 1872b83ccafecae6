import { useState } from 'react'

interface ShownConversation {
  chatId: number | null
  patientId: number | null
  key: number
  createdChatId: number | null
}

/**
 * Another chat gets a fresh conversation, with its own composer and its own answer. The chat that a conversation has
 * just made is no other one: what is being written there goes on.
 */
export function useConversationKey(chatId: number | null, patientId: number | null) {
  const [shown, setShown] = useState<ShownConversation>({ chatId, patientId, key: 0, createdChatId: null })
  if (chatId !== shown.chatId || patientId !== shown.patientId) {
    const isOwn = chatId !== null && chatId === shown.createdChatId
    setShown({
      chatId,
      patientId,
      key: isOwn ? shown.key : shown.key + 1,
      createdChatId: isOwn ? chatId : null,
    })
  }
  return {
    key: shown.key,
    createdChatId: shown.createdChatId,
    keepCreated: (createdChatId: number) => setShown((current) => ({ ...current, createdChatId })),
  }
}
