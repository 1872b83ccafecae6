import { useState } from 'react'
import { useTimeLimit } from '@/hooks/use-time-limit'

/** A request that is on its way until its effect shows, or until nobody expects it any more. */
export function usePendingFlag(isDone: boolean, timeoutMs: number) {
  const [isMarked, setIsMarked] = useState(false)
  useTimeLimit(isMarked, timeoutMs, () => setIsMarked(false))
  if (isMarked && isDone) setIsMarked(false)
  return { isPending: isMarked && !isDone, setIsPending: setIsMarked }
}
