import { useEffect, useState } from 'react'

/** When each of the marks that spin now has begun. */
const startTimes: number[] = []

function elapsedOfLastSpin() {
  const startedAt = startTimes.at(-1)
  return startedAt === undefined ? 0 : performance.now() - startedAt
}

/**
 * The orbit never stops where it is: once the thinking ends it completes its turn. A mark drawn anew in the
 * middle of a thought (its row was replaced) takes over the turn of the one before it.
 */
export function useOrbitSpin(isThinking: boolean) {
  const [spin, setSpin] = useState(() => (isThinking ? { elapsedMs: elapsedOfLastSpin() } : null))
  if (isThinking && !spin) setSpin({ elapsedMs: 0 })

  useEffect(() => {
    if (!spin) return undefined
    const startedAt = performance.now() - spin.elapsedMs
    startTimes.push(startedAt)
    return () => {
      startTimes.splice(startTimes.indexOf(startedAt), 1)
    }
  }, [spin])

  return {
    spin,
    onTurnCompleted: () => {
      if (!isThinking) setSpin(null)
    },
  }
}
