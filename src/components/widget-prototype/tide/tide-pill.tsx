import { motion, useReducedMotion } from 'motion/react'
import { tv } from 'tailwind-variants'
import { PillContent } from './pill-content'
import { getPillBox } from './pill-geometry'
import { PillHitZone } from './pill-hit-zone'
import { PillLabel } from './pill-label'
import type { Tide } from './use-tide-stack'

const SPRING = { type: 'spring', damping: 30, mass: 0.8, stiffness: 380 } as const
const AT_ONCE = { duration: 0 }

const pillVariants = tv({
  base: [
    'wp-tide-pill relative flex shrink-0 touch-none items-center gap-1 overflow-hidden rounded-full p-1',
    'bg-brand-background text-brand-foreground shadow-md transition-[opacity,background-color] select-none',
    // Without an outline the pill can't be seen on a dark screen, nor in high-contrast modes, which drop backgrounds.
    'outline-1 outline-brand-border',
    // On the dark ground of a drag.
    'group-data-[dragging=true]/tide:ring-2 group-data-[dragging=true]/tide:ring-white-100',
  ],
  variants: {
    edge: { left: 'flex-col', right: 'flex-col', bottom: 'flex-row' },
    look: {
      plain: '',
      resting: 'opacity-70 group-focus-within/tide:opacity-100 group-hover/tide:opacity-100',
      paused: 'bg-base-background-subtle-hover',
    },
  },
})

/** The widget's main control: pressed, it acts; pulled, it moves the widget to another edge. */
export function TidePill({ tide }: { tide: Tide }) {
  const { dock, isOpen, labels, mode } = tide
  const { edge } = dock
  const isStill = useReducedMotion()
  const look = mode === 'paused' ? 'paused' : mode === 'idle' && !isOpen ? 'resting' : 'plain'
  return (
    // After a fold the pointer may come from the sheet, and has never left the stack.
    <div className="relative" onPointerEnter={tide.hover.enter}>
      {mode === 'idle' && <PillHitZone tide={tide} />}
      <motion.div
        className={pillVariants({ edge, look })}
        data-mode={mode}
        data-open={isOpen}
        initial={false}
        animate={getPillBox(edge, mode, isOpen)}
        transition={isStill ? AT_ONCE : SPRING}
        onClick={({ currentTarget }) => tide.clicks.pill(currentTarget)}
        {...dock.handlers}
        {...labels.showOnHover('pill')}
      >
        <PillContent tide={tide} />
      </motion.div>
      <PillLabel tide={tide} />
    </div>
  )
}
