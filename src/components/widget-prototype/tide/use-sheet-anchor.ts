import { useRef, useState } from 'react'
import type { DockEdge } from '../dock/dock-edges'

/** Beside which button of the stack a sheet opens, and which one gets the focus back. */
export function useSheetAnchor(edge: DockEdge) {
  const stackRef = useRef<HTMLDivElement>(null)
  const openerRef = useRef<HTMLElement>(null)
  const [position, setPosition] = useState(0)
  return {
    stackRef,
    /** Pixels along the edge, from the start of the stack. */
    position,
    moveTo: (button: HTMLElement) => {
      openerRef.current = button
      if (stackRef.current) setPosition(middleAlong(edge, button, stackRef.current))
    },
    focusOpener: () => openerRef.current?.focus(),
  }
}

function middleAlong(edge: DockEdge, button: HTMLElement, stack: HTMLElement) {
  const [inside, around] = [button.getBoundingClientRect(), stack.getBoundingClientRect()]
  return edge === 'bottom'
    ? inside.left + inside.width / 2 - around.left
    : inside.top + inside.height / 2 - around.top
}
