import { useEffect, useState, type RefCallback } from 'react'

let lastTurn = Promise.resolve()

/** One turn a frame, for all charts of the page. */
function takeTurn() {
  lastTurn = lastTurn.then(
    () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve))),
  )
  return lastTurn
}

/**
 * Counts up to `steps`, a frame each, once the element is seen. A chart takes most of a frame: drawn at once, or ten
 * together, they would hold up an answer that is being written, and a long chat that opens.
 */
export function useDrawingTurns(steps: number): [ref: RefCallback<HTMLElement>, step: number] {
  const [step, setStep] = useState(0)
  const [isSeen, setIsSeen] = useState(false)
  const [watch] = useState(() => (element: HTMLElement | null) => {
    if (!element) return undefined
    const watching = new IntersectionObserver(([seen]) => seen?.isIntersecting && setIsSeen(true))
    watching.observe(element)
    return () => watching.disconnect()
  })

  useEffect(() => {
    if (!isSeen || step >= steps) return undefined
    let isWanted = true
    void takeTurn().then(() => isWanted && setStep(step + 1))
    return () => {
      isWanted = false
    }
  }, [isSeen, step, steps])

  return [watch, step]
}
