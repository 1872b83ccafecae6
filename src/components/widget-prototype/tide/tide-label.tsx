/*
 * Shows a short text beside a control, on the side away from the docked edge; AnimatePresence
 * stays mounted around the switched span, so that the text can also fade out.
 */
import { AnimatePresence, motion } from 'motion/react'
import type { ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { awayFrom } from '../dock/direction'
import type { DockEdge } from '../dock/dock-edges'

const SPRING = { type: 'spring', damping: 32, stiffness: 520 } as const
const EXIT_SECONDS = 0.12

/**
 * Placed against the nearest positioned ancestor, so the control's wrapper has to be relative.
 */
const labelVariants = tv({
  base: [
    'pointer-events-none absolute rounded-md bg-base-background-subtle px-2.5 py-1.5 text-xs font-medium',
    'whitespace-nowrap text-base-foreground-subtle shadow-lg outline-1 outline-brand-border',
  ],
  variants: {
    edge: {
      left: 'top-1/2 left-full ml-3 -translate-y-1/2',
      right: 'top-1/2 right-full mr-3 -translate-y-1/2',
      bottom: 'bottom-full left-1/2 mb-3 -translate-x-1/2',
    },
  },
})

/**
 * A position replaces the 50% on the axis along the edge, while the translate still centres the
 * label on it: 41 on the left edge gives a top of 41px. Zero counts as not given.
 */
type TideLabelProps = {
  edge: DockEdge
  isVisible: boolean
  /** Where its middle stands along the element, in pixels; in the middle without it. */
  position?: number | null
  children: ReactNode
}

/** What a control does, beside it. Assistive technology reads the control's own name. */
export const TideLabel = ({ edge, isVisible, position, children }: TideLabelProps) => (
  <AnimatePresence>
    {isVisible && (
      <motion.span
        aria-hidden
        className={labelVariants({ edge })}
        style={position ? { [edge === 'bottom' ? 'left' : 'top']: position } : {}}
        initial={{ opacity: 0, ...awayFrom(edge, -6) }}
        animate={{ opacity: 1, x: 0, y: 0, transition: SPRING }}
        exit={{ opacity: 0, ...awayFrom(edge, -4), transition: { duration: EXIT_SECONDS } }}
      >
        {children}
      </motion.span>
    )}
  </AnimatePresence>
)
