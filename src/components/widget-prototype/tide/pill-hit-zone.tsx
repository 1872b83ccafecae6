import type { DockEdge } from '../dock/dock-edges'
import { REST_PILL } from './pill-geometry'

const { hitHeight: along, hitWidth: across } = REST_PILL

/** Invisible around the thin bar, so that the pointer finds it. */
export const PillHitZone = ({ edge }: { edge: DockEdge }) => (
  <span
    aria-hidden
    className={
      edge === 'bottom' ? 'absolute bottom-0 left-1/2 -translate-x-1/2' : 'absolute top-1/2 -translate-y-1/2'
    }
    style={{
      width: edge === 'bottom' ? along : across,
      height: edge === 'bottom' ? across : along,
      [edge]: 0,
    }}
  />
)
