import { useEffect, useEffectEvent } from 'react'
import { flushSync } from 'react-dom'

/** What is drawn only once it comes near is drawn for paper, too: the sheets are made right after this event. */
export function useBeforePrint(drawAll: () => void) {
  const draw = useEffectEvent(() => flushSync(drawAll))
  useEffect(() => {
    const listener = () => draw()
    window.addEventListener('beforeprint', listener)
    return () => window.removeEventListener('beforeprint', listener)
  }, [])
}
