/*
 * Opens a panel beside the stack, centred on the button that opened it and growing from no height.
 * The outer element only places it, so the motion of the inner one can't disturb the centring. The
 * innermost scrolls once the content passes the height that maxHeight allows.
 */
import { motion, useIsPresent } from 'motion/react'
import type { ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { awayFrom } from '../dock/direction'
import type { DockEdge } from '../dock/dock-edges'

const SHEET_EDGE_MARGIN = 24
const SPRING = { type: 'spring', damping: 36, stiffness: 380 } as const

const placeVariants = tv({
  base: 'pointer-events-none absolute',
  variants: {
    edge: {
      left: 'left-full pl-3 -translate-y-1/2',
      right: 'right-full pr-3 -translate-y-1/2',
      bottom: 'bottom-full pb-3 -translate-x-1/2',
    },
  },
})

type TideSheetProps = {
  edge: DockEdge
  /** The middle of the button that opened it, from the stack's start. */
  anchor: number
  children: ReactNode
}

export function TideSheet({ edge, anchor, children }: TideSheetProps) {
  // False from the removal until the exit has played, provided an AnimatePresence stands around
  // the sheet.
  const isPresent = useIsPresent()
  const away = { opacity: 0, height: 0, ...awayFrom(edge, -10) }
  return (
    <div className={placeVariants({ edge })} style={edge === 'bottom' ? { left: anchor } : { top: anchor }}>
      <motion.div
        inert={!isPresent} // a second click finds nothing
        className={[
          'wp-tide-sheet pointer-events-auto w-72 overflow-hidden rounded-2xl ring-1 ring-brand-border',
          'bg-base-background shadow-xl',
        ].join(' ')}
        initial={away}
        animate={{ opacity: 1, height: 'auto', x: 0, y: 0 }}
        exit={away}
        transition={SPRING}
      >
        <div
          className="scrollbar-none overflow-y-auto overscroll-contain p-4"
          style={{ maxHeight: maxHeight(edge, anchor) }}
        >
          {children}
        </div>
      </motion.div>
    </div>
  )
}

/** Centred on its button, the sheet stays on the screen. */
function maxHeight(edge: DockEdge, anchor: number) {
  const most = 'var(--wp-tide-sheet-max-height)'
  // Here the sheet grows upwards from the edge, so the anchor doesn't limit its height: a 600px
  // window gives min(440, 360, 480), which is 360px.
  if (edge === 'bottom') return `min(${most}, 60vh, 100vh - 120px)`
  // How far the button is from the middle of the edge, an anchor of 18px being the middle itself.
  // The max below takes its absolute value, doubled because the sheet reaches as far up as down:
  // an anchor of 98px in a 600px window leaves 600 - 160 - 48 = 392px.
  const offCentre = `${anchor}px - var(--wp-tide-stack-anchor)`
  return `min(${most}, 100vh - 2 * max(${offCentre}, -1 * (${offCentre})) - ${2 * SHEET_EDGE_MARGIN}px)`
}
