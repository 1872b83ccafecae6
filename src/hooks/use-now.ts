import { useEffect, useState } from 'react'

/** The current time, read anew every `intervalMs` and whenever the page is shown or hidden. */
export function useNow(intervalMs: number): Date {
  const [now, setNow] = useState(() => new Date())

  useEffect(() => {
    const read = () => setNow(new Date())
    const timer = setInterval(read, intervalMs)
    // Browsers slow the timers of a hidden page down.
    document.addEventListener('visibilitychange', read)
    return () => {
      clearInterval(timer)
      document.removeEventListener('visibilitychange', read)
    }
  }, [intervalMs])

  return now
}
