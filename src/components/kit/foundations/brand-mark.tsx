/*
 * Draws the product mark as an inline SVG: an open ring with a satellite that can turn around a
 * still core. `useOrbitSpin` decides whether it turns, and the end of each CSS iteration is handed
 * back to it, so the class goes away only at a turn's end. The theme decides between plain white
 * and gradients.
 */
import { memo, useId } from 'react'
import { cn } from 'tailwind-variants'
import { useOrbitSpin } from './orbit-spin'
import { useIsDark } from './use-is-dark'

/** Three quarters of a circle, open at the upper right, where the satellite stands. */
export const MARK_RING_PATH = 'M30 18A12 12 0 1 1 18 6'

type BrandMarkProps = { className?: string; isThinking?: boolean }

/** The product mark; its orbit turns while the assistant is thinking and comes to rest at the end of a turn. */
export const BrandMark = memo(function BrandMark({ className, isThinking = false }: BrandMarkProps) {
  const id = useId()
  const isDark = useIsDark()
  // `spin` outlives `isThinking` until the current turn is over. Its `elapsedMs` becomes a
  // negative animation delay: 300 gives `-300ms`, which starts the turn as if it had been running
  // for 300 ms.
  const { spin, onTurnCompleted } = useOrbitSpin(isThinking)
  // The part names must match the gradient ids below, as in `url(#<id>-arc)`. In the dark theme
  // those gradients are not rendered, so nothing may refer to them there.
  const paint = (part: 'arc' | 'satellite' | 'core') => (isDark ? '#ffffff' : `url(#${id}-${part})`)

  return (
    <svg
      data-slot="brand-mark"
      data-thinking={spin !== null}
      aria-hidden
      viewBox="0 0 40 35"
      fill="none"
      className={cn('size-6', className)}
    >
      <g
        data-slot="brand-mark-orbit"
        className={cn('origin-[18px_18px]', spin && 'animate-brand-orbit')}
        style={spin ? { animationDelay: `${-spin.elapsedMs}ms` } : undefined}
        onAnimationIteration={onTurnCompleted}
      >
        <path d={MARK_RING_PATH} stroke={paint('arc')} strokeWidth={6} strokeLinecap="round" />
        <circle cx={27.5} cy={8.5} r={4} fill={paint('satellite')} />
      </g>
      <circle cx={18} cy={18} r={6} fill={paint('core')} />
      {!isDark && (
        <defs>
          <linearGradient id={`${id}-arc`} x1={32} y1={19} x2={14} y2={5} gradientUnits="userSpaceOnUse">
            <stop stopColor="#0a2a50" />
            <stop offset={1} stopColor="#3f86db" />
          </linearGradient>
          <linearGradient
            id={`${id}-satellite`}
            x1={27.5}
            y1={4.5}
            x2={27.5}
            y2={12.5}
            gradientUnits="userSpaceOnUse"
          >
            <stop stopColor="#0a2a50" />
            <stop offset={1} stopColor="#3f86db" />
          </linearGradient>
          <linearGradient id={`${id}-core`} x1={24.5} y1={15} x2={12} y2={20} gradientUnits="userSpaceOnUse">
            <stop stopColor="#0a2a50" />
            <stop offset={0.35} stopColor="#1a569c" />
            <stop offset={1} stopColor="#3f86db" />
          </linearGradient>
        </defs>
      )}
    </svg>
  )
})
