/*
 * Sends an analytics event when the visible chat changes to another one. A hidden or missing chat
 * counts as null, so showing the same chat again after that is counted again.
 */
import { useEffect, useRef } from 'react'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import type { ChatEntryPoint } from '@/config/analytics/values'
import type { Chat } from './chat'

interface ShownChat {
  chat: Pick<Chat, 'id' | 'kind'> | null | undefined
  /** The chat that this screen has just made. */
  createdChatId: number | null
  entryPoint: ChatEntryPoint
  position?: number
  isVisible?: boolean
}

/** Counts each time that a chat comes into view. */
export function useTrackChatOpened({
  chat,
  createdChatId,
  entryPoint,
  position,
  isVisible = true,
}: ShownChat) {
  const seen = useRef<number | null>(null)
  const countedAsNew = useRef<number | null>(null)
  const { id: chatId = null, kind } = (isVisible && chat) || {}
  useEffect(() => {
    // The effect also runs when only the position or entry point changes; that is no new opening.
    if (chatId === seen.current) return
    seen.current = chatId
    if (chatId === null || kind === undefined) return
    // A created chat is new only the first time: leaving it and coming back sends is_new as false.
    const isNew = chatId === createdChatId && chatId !== countedAsNew.current
    if (isNew) countedAsNew.current = chatId
    track(ANALYTICS_EVENT.CHAT_OPENED, {
      chat_type: kind,
      entry_point: entryPoint,
      is_new: isNew,
      ...(position === undefined ? {} : { position }),
    })
  }, [chatId, kind, createdChatId, entryPoint, position])
}
