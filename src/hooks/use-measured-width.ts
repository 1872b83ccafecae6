import { useState, type RefCallback } from 'react'

/** Follows the width inside an element's edges, in whole pixels; 0 until it is known. */
export function useMeasuredWidth(): [ref: RefCallback<HTMLElement>, width: number] {
  const [width, setWidth] = useState(0)
  const [measure] = useState(() => (element: HTMLElement | null) => {
    if (!element) return undefined
    const sizes = new ResizeObserver(([entry]) => setWidth(Math.floor(entry?.contentRect.width ?? 0)))
    sizes.observe(element)
    return () => sizes.disconnect()
  })
  return [measure, width]
}
