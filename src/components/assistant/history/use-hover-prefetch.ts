import { useEffect, useRef } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { chatQueries } from '@/services/assistant'

/** Passing over a row on the way to another one is not a wish to open it. */
const CHAT_PREFETCH_HOVER_MS = 75

export const prefetchChat = (chatId: number) => void queryClient.prefetchQuery(chatQueries.detail(chatId))

export function useHoverPrefetch(run: () => void, isEnabled: boolean) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const cancel = () => clearTimeout(timer.current)
  const start = () => {
    cancel()
    if (isEnabled) timer.current = setTimeout(run, CHAT_PREFETCH_HOVER_MS)
  }
  return { onPointerEnter: start, onFocus: start, onPointerLeave: cancel, onBlur: cancel }
}
