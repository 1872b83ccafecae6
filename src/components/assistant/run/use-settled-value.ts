import { useEffect, useState } from 'react'

/** How long the text of a running step stays at the least. */
export const SETTLE_MS = 1_000

/** For what changes many times a second: each value that is shown stays for a while, then the latest one comes. */
export function useSettledValue<Value>(value: Value, minimumMs: number): Value {
  const [shown, setShown] = useState(() => ({ value, since: Date.now() }))

  useEffect(() => {
    if (Object.is(shown.value, value)) return undefined
    const show = () => setShown({ value, since: Date.now() })
    const timer = setTimeout(show, Math.max(0, shown.since + minimumMs - Date.now()))
    return () => clearTimeout(timer)
  }, [shown, value, minimumMs])

  return minimumMs > 0 ? shown.value : value
}
