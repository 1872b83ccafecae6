/*
 * Draws one round button of the stack with its label and an optional count, and slides it in and
 * out along the edge. Hover goes to tide.labels under the button's key; that key comes back as
 * visibleLabel and shows the label. A click hands over the button element, which the click code
 * needs to anchor a sheet.
 */
import { motion, useIsPresent } from 'motion/react'
import type { ReactNode } from 'react'
import { tv } from 'tailwind-variants'
import { along } from '../dock/direction'
import { TideLabel } from './tide-label'
import type { LabelKey } from './use-tide-label'
import type { Tide } from './use-tide-stack'

const SPRING = { type: 'spring', damping: 26, mass: 0.7, stiffness: 420 } as const
const EXIT_SECONDS = 0.12
/**
 * Times index + 1: the first button waits 0.04 s, the next 0.08 s, so they come one after another.
 * The exit has no delay.
 */
const DELAY_SECONDS = 0.04

/**
 * The badge and the label are placed against this relative box.
 */
const wrapperVariants = tv({
  base: 'relative size-8 shrink-0',
  variants: { edge: { left: 'ml-2', right: 'mr-2', bottom: 'mb-2' } },
})

/**
 * The expanded look hangs on aria-expanded; without isExpanded the attribute is left out and the
 * button stays plain.
 */
const LOOK = [
  'grid size-8 place-items-center rounded-full border border-brand-border bg-base-background',
  'text-brand-foreground-subtle shadow-md transition-colors focus-ring hover:bg-brand-background-subtle',
  'aria-expanded:bg-brand-background aria-expanded:text-brand-foreground',
].join(' ')

type TideStackButtonProps = {
  tide: Tide
  labelKey: LabelKey
  label: string
  /** The accessible name, where the label is no name. */
  name?: string
  icon: ReactNode
  /** Its place after the pill, which only delays its entrance. */
  index?: number
  /** For a button that opens a sheet. */
  isExpanded?: boolean
  /**
   * Zero or none shows no badge. The badge is hidden from assistive technology, so the name has to
   * say the number too.
   */
  count?: number
  onClick: (button: HTMLElement) => void
}

export function TideStackButton({
  tide,
  labelKey,
  label,
  name = label,
  icon,
  index = 0,
  isExpanded,
  count = 0,
  onClick,
}: TideStackButtonProps) {
  const { edge } = tide.dock
  // While it animates out the button is inert, so it can't be clicked or focused on its way.
  const isPresent = useIsPresent()
  return (
    <motion.div
      inert={!isPresent}
      className={wrapperVariants({ edge })}
      initial={{ opacity: 0, scale: 0.7, ...along(edge, -12) }}
      animate={{
        opacity: 1,
        scale: 1,
        x: 0,
        y: 0,
        transition: { ...SPRING, delay: DELAY_SECONDS * (index + 1) },
      }}
      exit={{ opacity: 0, scale: 0.7, ...along(edge, -8), transition: { duration: EXIT_SECONDS } }}
    >
      <button
        type="button"
        className={LOOK}
        aria-label={name}
        aria-expanded={isExpanded}
        onClick={({ currentTarget }) => onClick(currentTarget)}
        {...tide.labels.showOnHover(labelKey)}
      >
        {icon}
      </button>
      {count > 0 && <CountBadge count={count} />}
      <TideLabel edge={edge} isVisible={tide.visibleLabel === labelKey}>
        {label}
      </TideLabel>
    </motion.div>
  )
}

const CountBadge = ({ count }: { count: number }) => (
  <span
    aria-hidden
    className={[
      'pointer-events-none absolute -top-1 -right-1 grid h-3.5 min-w-3.5 place-items-center rounded-full',
      'bg-brand-background px-1 text-[0.5625rem] leading-none font-semibold text-brand-foreground tabular-nums',
    ].join(' ')}
  >
    {count}
  </span>
)
