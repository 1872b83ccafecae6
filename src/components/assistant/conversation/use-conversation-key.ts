import { useEffect, useRef, useState } from 'react'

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
    // Some links to a chat name its patient, some do not.
    const isSame = chatId !== null && [shown.chatId, shown.createdChatId].includes(chatId)
    setShown({
      chatId,
      patientId,
      key: isSame ? shown.key : shown.key + 1,
      createdChatId: isSame ? shown.createdChatId : null,
    })
  }
  const latestKey = useRef(shown.key)
  useEffect(() => {
    latestKey.current = shown.key
  })
  return {
    key: shown.key,
    createdChatId: shown.createdChatId,
    /** False when another conversation has taken the place of the one that made the chat. */
    keepCreated: (createdChatId: number) => {
      if (latestKey.current !== shown.key) return false
      setShown((current) => ({ ...current, createdChatId }))
      return true
    },
    /** For a conversation whose chat is still being made, and so has no number to change. */
    startAnew: () => setShown((current) => ({ ...current, key: current.key + 1, createdChatId: null })),
  }
}
