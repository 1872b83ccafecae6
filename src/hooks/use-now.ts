import { startOfToday } from 'date-fns'
import { useEffect, useState, useSyncExternalStore } from 'react'

const MINUTE_MS = 60_000

/** Looks at the clock every `intervalMs`, and whenever the page is shown or hidden. */
export function watchClock(look: () => void, intervalMs = MINUTE_MS) {
  const timer = setInterval(look, intervalMs)
  // Browsers slow the timers of a hidden page down.
  document.addEventListener('visibilitychange', look)
  return () => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', look)
  }
}

/** The current time, read anew every `intervalMs` and whenever the page is shown or hidden. */
export function useNow(intervalMs = MINUTE_MS): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => watchClock(() => setNow(new Date()), intervalMs), [intervalMs])
  return now
}

/**
 * The start of today, which another day replaces on a page that stays open over night. What a screen says of "today"
 * or "yesterday" has to depend on it: a text that reads the clock by itself is kept for as long as the rest stays.
 */
export function useToday(): Date {
  return new Date(useSyncExternalStore(watchClock, () => startOfToday().getTime()))
}
