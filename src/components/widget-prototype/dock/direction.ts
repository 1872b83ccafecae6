import type { DockEdge } from './dock-edges'

// Movements that look the same at every edge, as the animation library takes them.

/** So far into the screen; back towards the edge when negative. */
export function awayFrom(edge: DockEdge, px: number) {
  if (edge === 'bottom') return { x: 0, y: -px }
  return { x: edge === 'left' ? px : -px, y: 0 }
}

/** So far along the edge, from the pill towards the buttons. */
export const along = (edge: DockEdge, px: number) => (edge === 'bottom' ? { x: px, y: 0 } : { x: 0, y: px })
