import { animate, useMotionValue, useReducedMotion, type MotionValue } from 'motion/react'
import { getDockPoint, type DockEdge, type Point, type Size } from './dock-edges'

const RETURN_SPRING = { type: 'spring', damping: 28, mass: 0.8, stiffness: 320 } as const

/** How far the widget is from its dock. It moves without a render. */
export function useDragOffset() {
  const x = useMotionValue(0)
  const y = useMotionValue(0)
  const isStill = useReducedMotion()

  /** The dock point of the edge comes under the pointer. */
  function follow(pointer: Point, edge: DockEdge, screen: Size) {
    const dock = getDockPoint(edge, screen)
    x.jump(pointer.x - dock.x)
    y.jump(pointer.y - dock.y)
  }

  function returnFrom(pointer: Point, edge: DockEdge, screen: Size) {
    follow(pointer, edge, screen)
    for (const value of [x, y]) goHome(value)
  }

  function goHome(value: MotionValue<number>) {
    if (isStill) value.jump(0)
    else animate(value, 0, RETURN_SPRING)
  }

  return { x, y, follow, returnFrom }
}
