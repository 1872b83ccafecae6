import { useEffect, useState } from 'react'

const CLOCK_TICK_MS = 1_000

/** The time since then, while the clock runs; null otherwise. */
export function useElapsedMs(startMs: number | null, isActive: boolean): number | null {
  const [now, setNow] = useState(() => Date.now())
  const isRunning = isActive && startMs !== null

  useEffect(() => {
    if (!isRunning) return undefined
    const read = () => setNow(Date.now())
    read()
    const timer = setInterval(read, CLOCK_TICK_MS)
    return () => clearInterval(timer)
  }, [isRunning])

  return isRunning ? Math.max(0, now - startMs) : null
}
