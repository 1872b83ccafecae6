import { useState, type RefCallback } from 'react'

interface Size {
  width: number
  height: number
}

/** Follows the size of an element, in whole pixels, from when it is first seen; null before. */
export function useSeenSize(): [ref: RefCallback<HTMLElement>, size: Size | null] {
  const [size, setSize] = useState<Size | null>(null)
  const [watch] = useState(() => (element: HTMLElement | null) => {
    if (!element) return undefined
    const sizes = new ResizeObserver(([entry]) => {
      if (!entry) return
      const { width, height } = entry.contentRect
      setSize({ width: Math.floor(width), height: Math.floor(height) })
    })
    // A busy browser tells at once that it was out of sight and came into it.
    const watching = new IntersectionObserver(
      (records) => records.some(({ isIntersecting }) => isIntersecting) && sizes.observe(element),
    )
    watching.observe(element)
    return () => {
      watching.disconnect()
      sizes.disconnect()
    }
  })
  return [watch, size]
}
