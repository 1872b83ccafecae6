import { useEffect, useRef } from 'react'
import { useCreateChat } from '../chats/change-chats'
import type { NewChat } from '../chats/chat'

interface ChatToEnsure {
  chatId: number | null
  payload: NewChat
  onCreated: (chatId: number) => void
}

/**
 * Makes a chat when something is first sent or uploaded, so that opening an empty one leaves nothing behind. All
 * who ask while it is being made get the same one; null when that failed.
 */
export function useEnsureChat({ chatId, payload, onCreated }: ChatToEnsure) {
  const creation = useRef<Promise<number | null> | null>(null)
  const { mutateAsync: create } = useCreateChat()

  // An upload may ask long after the screen has learnt its chat.
  const latestChatId = useRef(chatId)
  useEffect(() => {
    latestChatId.current = chatId
  })

  const createChat = async () => {
    try {
      const { id } = await create(payload)
      onCreated(id)
      return id
    } catch {
      return null
    }
  }
  const ensureChat = async (): Promise<number | null> => {
    if (latestChatId.current !== null) return latestChatId.current
    const creating = (creation.current ??= createChat())
    const createdId = await creating
    if (createdId === null && creation.current === creating) creation.current = null
    return createdId
  }
  /** The next message begins another chat. */
  const forgetCreation = () => {
    creation.current = null
  }
  return { ensureChat, forgetCreation }
}
