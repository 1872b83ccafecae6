import { useState } from 'react'
import { flushSync } from 'react-dom'
import {
  nearestDockEdge,
  readDockEdge,
  writeDockEdge,
  type DockEdge,
  type Point,
  type Size,
} from './dock-edges'
import { useDragOffset } from './use-drag-offset'
import { usePointerDrag } from './use-pointer-drag'

const screenSize = (): Size => ({ width: window.innerWidth, height: window.innerHeight })

/**
 * Where the widget is docked, and the drag that moves it: let go, it docks at the nearest edge; taken away by the
 * system, it goes back where it was.
 */
export function useTideDock(onDragStart: () => void) {
  const [edge, setEdge] = useState(readDockEdge)
  const [target, setTarget] = useState<DockEdge | null>(null)
  const offset = useDragOffset()

  function follow(pointer: Point) {
    const next = nearestDockEdge(pointer, screenSize())
    // The stack must stand at its new edge before it is moved from there.
    if (next !== target) flushSync(() => setTarget(next))
    offset.follow(pointer, next, screenSize())
  }

  function dock(from: Point, at: DockEdge) {
    setTarget(null)
    setEdge(at)
    offset.returnFrom(from, at, screenSize())
  }

  const { isPressed, handlers, consumeDragClick } = usePointerDrag({
    onStart: onDragStart,
    onMove: follow,
    onDrop: (pointer) => {
      const nearest = nearestDockEdge(pointer, screenSize())
      writeDockEdge(nearest)
      dock(pointer, nearest)
    },
    onLost: (pointer) => dock(pointer, edge),
  })

  return {
    edge: target ?? edge,
    target,
    isDragging: target !== null,
    isPressed,
    offset: { x: offset.x, y: offset.y },
    handlers,
    consumeDragClick,
  }
}
