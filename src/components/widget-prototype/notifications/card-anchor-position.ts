import type { CSSProperties } from 'react'
import type { DockEdge } from '../dock/dock-edges'
import { getPillGeometry, REST_PILL } from '../tide/pill-geometry'
import type { PillMode } from '../tide/pill-mode'

const GAP = 8

/** From where the card hangs: beyond the pill and the zone around it, in the middle of the pill's length. */
export function getCardAnchorPosition(edge: DockEdge, mode: PillMode, isOpen: boolean): CSSProperties {
  const { inset, lift, long, short } = getPillGeometry(mode, isOpen)
  const zone = mode === 'idle' ? REST_PILL.hitWidth + (edge === 'bottom' ? 0 : GAP) : 0
  const fromEdge = Math.max(inset + short + GAP, zone)
  return { [edge]: fromEdge, [edge === 'bottom' ? 'left' : 'top']: lift + long / 2 }
}
