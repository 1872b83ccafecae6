import { useLayoutEffect, useRef, useState } from 'react'
import type { ChatMessage, ChatTurn } from '@/services/assistant'
import { followBottom, type BottomFollower } from './follow-bottom'

interface ShownThread {
  chatId: number | null
  messages: readonly ChatMessage[]
  pendingTurn: ChatTurn | null
}

interface SeenThread {
  chatId: number | null
  firstMessageId: number | null
  hadPendingTurn: boolean
  /** A turn of this chat was scrolled to: what is stored of it later moves nothing. */
  hasScrolledToTurn: boolean
}

/** Opens a chat at its end, and goes along with what is being written. */
export function useStickToBottom({ chatId, messages, pendingTurn }: ShownThread) {
  const content = useRef<HTMLDivElement>(null)
  const follower = useRef<BottomFollower | null>(null)
  const seen = useRef<SeenThread>({
    chatId,
    firstMessageId: null,
    hadPendingTurn: false,
    hasScrolledToTurn: false,
  })
  const [isAwayFromBottom, setAwayFromBottom] = useState(false)

  useLayoutEffect(() => {
    const container = content.current?.closest<HTMLElement>('[data-thread-scroll]')
    if (!container || !content.current) return undefined
    follower.current = followBottom(container, content.current, setAwayFromBottom)
    return follower.current.stop
  }, [])

  const firstMessageId = messages[0]?.id ?? null
  useLayoutEffect(() => {
    const was = seen.current
    const isOtherChat = was.chatId !== null && was.chatId !== chatId
    const hasNewTurn = pendingTurn !== null && !was.hadPendingTurn
    const hasScrolledToTurn = hasNewTurn || (was.hasScrolledToTurn && !isOtherChat)
    const isOpened = firstMessageId !== null && (isOtherChat || firstMessageId !== was.firstMessageId)
    seen.current = { chatId, firstMessageId, hadPendingTurn: pendingTurn !== null, hasScrolledToTurn }
    if (hasNewTurn) follower.current?.goToBottom(true)
    else if (isOpened && !hasScrolledToTurn) follower.current?.goToBottom(false)
  }, [chatId, firstMessageId, pendingTurn])

  return { content, isAwayFromBottom, scrollToBottom: () => follower.current?.goToBottom(true) }
}
