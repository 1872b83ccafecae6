/*
 * Catches clicks and drags in the space the idle pill is about to grow into, by laying the open
 * pill's box, clipped to the resting pill's hit size, under the same handlers as the pill's.
 */
import { tv } from 'tailwind-variants'
import { getPillBox, REST_PILL } from './pill-geometry'
import type { Tide } from './use-tide-stack'

/**
 * Named for a side edge, where the height runs along the screen's edge; at the bottom the two
 * swap.
 */
const { hitHeight: along, hitWidth: across } = REST_PILL

const zoneVariants = tv({
  base: 'absolute flex justify-center overflow-clip',
  variants: {
    edge: {
      left: 'top-1/2 left-0 -translate-y-1/2 flex-col items-start',
      right: 'top-1/2 right-0 -translate-y-1/2 flex-col items-end',
      bottom: 'bottom-0 left-1/2 -translate-x-1/2 items-end',
    },
  },
})

/** Invisible around the thin bar, so that the pointer finds it. */
export function PillHitZone({ tide }: { tide: Tide }) {
  const { edge, handlers } = tide.dock
  const isBottom = edge === 'bottom'
  return (
    <span
      aria-hidden
      className={zoneVariants({ edge })}
      style={{ width: isBottom ? along : across, height: isBottom ? across : along }}
    >
      {/* Some click before the pill has grown under their pointer. */}
      <span
        className="shrink-0 touch-none"
        style={getPillBox(edge, 'idle', true)}
        onClick={({ currentTarget }) => tide.clicks.pill(currentTarget)}
        {...handlers}
      />
    </span>
  )
}
