import { useEffect, useEffectEvent } from 'react'

/** Calls back when something has gone on for this long without a break. */
export function useTimeLimit(isRunning: boolean, limitMs: number, onPassed: () => void) {
  const pass = useEffectEvent(onPassed)
  useEffect(() => {
    if (!isRunning) return undefined
    const timer = setTimeout(() => pass(), limitMs)
    return () => clearTimeout(timer)
  }, [isRunning, limitMs])
}
