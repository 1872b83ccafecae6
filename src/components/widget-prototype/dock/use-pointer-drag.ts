/*
 * Turns pointer events into a press, a drag and its end, for one pointer at a time. The press
 * lives in a ref that the handlers change in place; only isPressed causes a render. A drag ends in
 * either onDrop or onLost, and the caller asks consumeDragClick in its click handler whether to
 * ignore that click.
 */
import { useRef, useState, type PointerEvent } from 'react'
import type { Point } from './dock-edges'

const DRAG_THRESHOLD_PX = 4

type Press = { pointerId: number; from: Point; last: Point; isDrag: boolean }

type PointerDragOptions = {
  onStart: () => void
  onMove: (pointer: Point) => void
  onDrop: (pointer: Point) => void
  /** The system took the drag away. */
  onLost: (lastPointer: Point) => void
}

/** A press becomes a drag once the pointer has moved 4 px; until then it may still be a click. */
export function usePointerDrag({ onStart, onMove, onDrop, onLost }: PointerDragOptions) {
  const [isPressed, setIsPressed] = useState(false)
  const press = useRef<Press | null>(null)
  // Kept apart from the press because the click arrives after pointer up, when the press is
  // already gone.
  const hasDragged = useRef(false)

  // Events of any other pointer, such as a second finger, find no press and are ignored.
  const pressOf = ({ pointerId }: PointerEvent) =>
    press.current?.pointerId === pointerId ? press.current : null

  function release() {
    press.current = null
    setIsPressed(false)
  }

  function onPointerDown(event: PointerEvent) {
    if (event.button !== 0) return
    const from = pointOf(event)
    press.current = { pointerId: event.pointerId, from, last: from, isDrag: false }
    hasDragged.current = false
    // With the pointer captured, moves and the release still arrive here when it leaves the
    // element.
    event.currentTarget.setPointerCapture(event.pointerId)
    setIsPressed(true)
  }

  function onPointerMove(event: PointerEvent) {
    const moved = pressOf(event)
    if (!moved) return
    moved.last = pointOf(event)
    if (!moved.isDrag) {
      // Measured from where the press began, so slow movement adds up. From (100, 100), a move to
      // (103, 102) is about 3.6 px and no drag; (103, 103) is about 4.2 px and starts one.
      if (distance(moved.from, moved.last) < DRAG_THRESHOLD_PX) return
      moved.isDrag = true
      hasDragged.current = true
      onStart()
    }
    onMove(moved.last)
  }

  function onPointerUp(event: PointerEvent) {
    const released = pressOf(event)
    if (!released) return
    // The press is cleared first, so the loss of capture that follows a normal release finds
    // nothing and does not reach onLost.
    release()
    if (released.isDrag) onDrop(pointOf(event))
  }

  // Also handles lost capture. When both events come, the second finds no press, so onLost is
  // called once.
  function onPointerCancel(event: PointerEvent) {
    const lost = pressOf(event)
    if (!lost) return
    hasDragged.current = false // no click follows
    release()
    if (lost.isDrag) onLost(lost.last)
  }

  /** Whether the click that is being handled only ends a drag. */
  function consumeDragClick(): boolean {
    const isDragClick = hasDragged.current
    // Reading the flag clears it, so a later click, for instance from the keyboard, is not
    // swallowed.
    hasDragged.current = false
    return isDragClick
  }

  return {
    isPressed,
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
