import { useEffect, useState } from 'react'

/** Follows a value once it has rested. */
export function useDebouncedValue<Value>(value: Value, restMs: number) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), restMs)
    return () => clearTimeout(timer)
  }, [value, restMs])
  return settled
}
