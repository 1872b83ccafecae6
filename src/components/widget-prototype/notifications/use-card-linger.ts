import { useEffect } from 'react'
import type { WidgetCardModel } from './card-model'

/** Lets the card go once its time is up. Time in which it was hidden does not count: it gets the whole of it again. */
export function useCardLinger(
  card: WidgetCardModel | null,
  isVisible: boolean,
  dismiss: (modelId: string, reason: 'timeout') => void,
) {
  const { id, lingerMs } = card ?? { id: '', lingerMs: null }
  useEffect(() => {
    if (!isVisible || lingerMs === null) return undefined
    const timer = setTimeout(() => dismiss(id, 'timeout'), lingerMs)
    return () => clearTimeout(timer)
  }, [id, lingerMs, isVisible, dismiss])
}
