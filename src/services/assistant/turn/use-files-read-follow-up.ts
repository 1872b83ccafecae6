import { useEffect, useRef } from 'react'
import { useActiveStreamsStore } from '@/services/layout'

interface FollowUp {
  chatId: number | null
  /** The chat says that its attached files have been read. */
  isReady: boolean
  runFollowUp: (chatId: number) => unknown
}

/** Lets the assistant go on once it has read what was attached; never beside another answer. */
export function useFilesReadFollowUp({ chatId, isReady, runFollowUp }: FollowUp) {
  const followedUp = useRef<number | null>(null)
  const isAnyStreaming = useActiveStreamsStore(({ activeStreams }) => activeStreams > 0)
  useEffect(() => {
    if (!isReady) followedUp.current = null
    else if (chatId !== null && !isAnyStreaming && followedUp.current !== chatId) {
      followedUp.current = chatId
      runFollowUp(chatId)
    }
  }, [chatId, isReady, isAnyStreaming, runFollowUp])
}
