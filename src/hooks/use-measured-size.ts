import { useEffect, useState, type RefCallback } from 'react'

/** Follows the width inside an element's edges, in whole pixels; 0 until it is known. */
export const useMeasuredWidth = () => useMeasured('width')

export const useMeasuredHeight = () => useMeasured('height')

/** Tells the whole page's styles how high an element is, for what must not cover it. */
export function useHeightProperty(name: `--${string}`) {
  const [measure, height] = useMeasuredHeight()
  useEffect(() => {
    if (height === 0) return undefined
    const { style } = document.documentElement
    style.setProperty(name, `${height}px`)
    return () => void style.removeProperty(name)
  }, [name, height])
  return measure
}

function useMeasured(side: 'width' | 'height'): [ref: RefCallback<HTMLElement>, size: number] {
  const [size, setSize] = useState(0)
  const [measure] = useState(() => (element: HTMLElement | null) => {
    if (!element) return undefined
    const sizes = new ResizeObserver(([entry]) => setSize(Math.floor(entry?.contentRect[side] ?? 0)))
    sizes.observe(element)
    return () => sizes.disconnect()
  })
  return [measure, size]
}
