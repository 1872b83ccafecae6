/*
 * Dims the screen and draws one slot per dock edge, with the target's slot solid, opaque and
 * slightly larger. When the target changes, the slots spring between the two looks; on first
 * showing they stand in place at once, and only the scrim fades in.
 */
import { motion } from 'motion/react'
import { cn, tv } from 'tailwind-variants'
import { DOCK_EDGES, type DockEdge } from './dock-edges'

const SPRING = { type: 'spring', damping: 24, stiffness: 420 } as const

/**
 * Zero insets on both ends with automatic margins centre a slot along its edge. The bottom slot
 * swaps the height and width of the side ones.
 */
const slotVariants = tv({
  base: 'absolute rounded-2xl border-2 border-white-100 bg-white-100/10',
  variants: {
    edge: {
      left: 'inset-y-0 left-4 my-auto h-55 w-14',
      right: 'inset-y-0 right-4 my-auto h-55 w-14',
      bottom: 'inset-x-0 bottom-4 mx-auto h-14 w-55',
    },
  },
})

/** Shows where the widget can be let go. */
export const DockScrim = ({ target }: { target: DockEdge }) => (
  <motion.div
    className="wp-tide-dock-scrim fixed inset-0 cursor-grabbing bg-base-background-subtle/70"
    initial={{ opacity: 0 }}
    animate={{ opacity: 1 }}
    transition={{ duration: 0.15 }}
  >
    {DOCK_EDGES.map((edge) => (
      <motion.div
        key={edge}
        className={cn(slotVariants({ edge }), edge === target ? 'border-solid' : 'border-dashed')}
        initial={false}
        animate={edge === target ? { opacity: 1, scale: 1.06 } : { opacity: 0.6, scale: 1 }}
        transition={SPRING}
      />
    ))}
  </motion.div>
)
