import { useEffect, useState } from 'react'

/** More than a screen shows. */
const TURNS_AT_ONCE = 8
const TURNS_A_FRAME = 3

/** A long chat opens with its end; the turns before it follow, a few with each frame. */
export function useFirstDrawnTurn(count: number): number {
  const [first, setFirst] = useState(() => Math.max(0, count - TURNS_AT_ONCE))
  useEffect(() => {
    if (first === 0) return undefined
    const frame = requestAnimationFrame(() => setFirst(Math.max(0, first - TURNS_A_FRAME)))
    return () => cancelAnimationFrame(frame)
  }, [first])
  return first
}
