import { useEffect, useEffectEvent, useState } from 'react'
import { isRateLimited } from '@/config/backend/api'

const CHAT_LIST_RATE_LIMIT_RETRY_MS = 30_000

/** Asks once more by itself after too many requests; says whether it is going to. */
export function useRateLimitAutoRetry(error: unknown, onRetry: () => void): boolean {
  const [hasRetried, setHasRetried] = useState(false)
  const willRetry = !hasRetried && isRateLimited(error)
  const retry = useEffectEvent(() => {
    setHasRetried(true)
    onRetry()
  })
  useEffect(() => {
    if (!willRetry) return undefined
    const timer = setTimeout(() => retry(), CHAT_LIST_RATE_LIMIT_RETRY_MS)
    return () => clearTimeout(timer)
  }, [willRetry])
  return willRetry
}
