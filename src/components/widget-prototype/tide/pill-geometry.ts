import type { DockEdge } from '../dock/dock-edges'
import type { PillMode } from './pill-mode'

// All lengths are CSS pixels. "Along" is the direction of the dock edge, "across" the one away from it.

/** The idle pill at rest, and the invisible zone around it that makes it easy to reach. */
export const REST_PILL = { height: 32, width: 8, left: 6, hitHeight: 120, hitWidth: 32 }

/** `inset`: margin from the edge. `lift`: shift along it, negative towards its start. `long` along, `short` across. */
export type PillGeometry = { inset: number; lift: number; long: number; short: number }

const PILL_GEOMETRY = {
  idleRest: { inset: REST_PILL.left, lift: 0, long: REST_PILL.height, short: REST_PILL.width },
  idleOpen: { inset: 8, lift: 0, long: 52, short: 32 },
  dictation: { inset: 8, lift: 0, long: 32, short: 32 },
  handsFree: { inset: 8, lift: 0, long: 60, short: 32 },
  liveOpen: { inset: 8, lift: -2, long: 88, short: 32 },
  liveRest: { inset: 8, lift: -2, long: 32, short: 32 },
} satisfies Record<string, PillGeometry>

export function getPillGeometry(mode: PillMode, isOpen: boolean): PillGeometry {
  if (mode === 'dictation' || mode === 'handsFree') return PILL_GEOMETRY[mode]
  if (mode === 'idle') return isOpen ? PILL_GEOMETRY.idleOpen : PILL_GEOMETRY.idleRest
  const hasActions = isOpen && (mode === 'recording' || mode === 'paused')
  return hasActions ? PILL_GEOMETRY.liveOpen : PILL_GEOMETRY.liveRest
}

/** The geometry as a box on its edge. Every margin is named, so that the box can glide from edge to edge. */
export function getPillBox(edge: DockEdge, mode: PillMode, isOpen: boolean) {
  const { inset, lift, long, short } = getPillGeometry(mode, isOpen)
  const isBottom = edge === 'bottom'
  return {
    height: isBottom ? short : long,
    width: isBottom ? long : short,
    marginTop: isBottom ? 0 : lift,
    marginRight: edge === 'right' ? inset : 0,
    marginBottom: isBottom ? inset : 0,
    marginLeft: isBottom ? lift : edge === 'left' ? inset : 0,
  }
}
