import { useEffect, useState } from 'react'

let lastTurn = Promise.resolve()

/** One turn a frame, for all charts of the page. */
function takeTurn() {
  lastTurn = lastTurn.then(
    () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve))),
  )
  return lastTurn
}

/**
 * Counts up to `steps`, a frame each. A chart takes most of a frame: drawn at once, or ten together, they would hold up
 * an answer that is being written, and a long chat that opens.
 */
export function useDrawingTurns(steps: number, isWanted: boolean): number {
  const [step, setStep] = useState(0)
  useEffect(() => {
    if (!isWanted || step >= steps) return undefined
    let isCurrent = true
    void takeTurn().then(() => isCurrent && setStep(step + 1))
    return () => {
      isCurrent = false
    }
  }, [isWanted, step, steps])
  return step
}
