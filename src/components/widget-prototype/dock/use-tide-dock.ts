import { useRef, useState, type PointerEvent } from 'react'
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

const DRAG_THRESHOLD_PX = 4

type Press = { pointerId: number; from: Point; last: Point; origin: DockEdge; isDrag: boolean }

const screenSize = (): Size => ({ width: window.innerWidth, height: window.innerHeight })

/**
 * Where the widget is docked, and the drag that moves it: press → (4 px) drag → let go: docked at the nearest edge, or
 * taken away by the system: back where it was.
 */
export function useTideDock(onDragStart: () => void) {
  const [edge, setEdge] = useState(readDockEdge)
  const [target, setTarget] = useState<DockEdge | null>(null)
  const [isPressed, setIsPressed] = useState(false)
  const press = useRef<Press | null>(null)
  const hasDragged = useRef(false)
  const offset = useDragOffset()

  const pressOf = ({ pointerId }: PointerEvent) =>
    press.current?.pointerId === pointerId ? press.current : null

  function end(ended: Press, at: Point, dockedAt: DockEdge) {
    press.current = null
    setIsPressed(false)
    if (!ended.isDrag) return
    setTarget(null)
    setEdge(dockedAt)
    offset.returnFrom(at, dockedAt, screenSize())
  }

  function drag(dragged: Press) {
    const next = nearestDockEdge(dragged.last, screenSize())
    // The stack must stand at its new edge before it is moved from there.
    if (next !== target) flushSync(() => setTarget(next))
    offset.follow(dragged.last, next, screenSize())
  }

  function onPointerDown(event: PointerEvent) {
    if (event.button !== 0) return
    const from = pointOf(event)
    press.current = { pointerId: event.pointerId, from, last: from, origin: edge, isDrag: false }
    hasDragged.current = false
    event.currentTarget.setPointerCapture(event.pointerId)
    setIsPressed(true)
  }

  function onPointerMove(event: PointerEvent) {
    const moved = pressOf(event)
    if (!moved) return
    moved.last = pointOf(event)
    if (!moved.isDrag) {
      if (distance(moved.from, moved.last) < DRAG_THRESHOLD_PX) return
      moved.isDrag = true
      hasDragged.current = true
      onDragStart()
    }
    drag(moved)
  }

  function onPointerUp(event: PointerEvent) {
    const released = pressOf(event)
    if (!released) return
    const at = pointOf(event)
    const dockedAt = released.isDrag ? nearestDockEdge(at, screenSize()) : released.origin
    if (released.isDrag) writeDockEdge(dockedAt)
    end(released, at, dockedAt)
  }

  function onPointerCancel(event: PointerEvent) {
    const lost = pressOf(event)
    if (!lost) return
    hasDragged.current = false // no click follows
    end(lost, lost.last, lost.origin)
  }

  /** Whether the click that is being handled only ends a drag. */
  function consumeDragClick(): boolean {
    const isDragClick = hasDragged.current
    hasDragged.current = false
    return isDragClick
  }

  return {
    edge: target ?? edge,
    target,
    isDragging: target !== null,
    isPressed,
    offset: { x: offset.x, y: offset.y },
    handlers: {
      onPointerDown,
      onPointerMove,
      onPointerUp,
      onPointerCancel,
      onLostPointerCapture: onPointerCancel,
    },
    consumeDragClick,
  }
}

const pointOf = ({ clientX, clientY }: PointerEvent): Point => ({ x: clientX, y: clientY })
const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)
