import { useState, type RefCallback } from 'react'

let lastTurn = Promise.resolve()

const nextFrame = () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/**
 * True once a chart is seen and the one before it is drawn. Drawing takes most of a frame: ten at once would hold up
 * an answer that is being written, and a long chat that opens.
 */
export function useDrawingTurn(): [ref: RefCallback<HTMLElement>, isMyTurn: boolean] {
  const [isMyTurn, setIsMyTurn] = useState(false)
  const [watch] = useState(() => (element: HTMLElement | null) => {
    if (!element) return undefined
    const watching = new IntersectionObserver(([seen]) => {
      if (!seen?.isIntersecting) return
      watching.disconnect()
      lastTurn = lastTurn.then(nextFrame)
      void lastTurn.then(() => setIsMyTurn(true))
    })
    watching.observe(element)
    return () => watching.disconnect()
  })
  return [watch, isMyTurn]
}
