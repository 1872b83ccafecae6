/*
 * Draws a step's number in a circle, or a check mark in its place when the step is done.
 */
import { tv, type VariantProps } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'

/**
 * The defaults apply to the classes only. With `status` left out, the circle looks 'current' while
 * the component itself sees undefined, and so draws the number.
 */
const stepBadgeVariants = tv({
  base: 'grid shrink-0 place-items-center rounded-full font-semibold tabular-nums',
  variants: {
    status: {
      done: 'bg-success-background text-success-foreground',
      current: 'bg-brand-background text-brand-foreground',
      upcoming: 'bg-base-background-hover text-base-foreground-muted',
    },
    size: {
      sm: 'size-5 text-xs [&_svg]:size-3',
      md: 'size-7 text-sm [&_svg]:size-4',
    },
  },
  defaultVariants: { status: 'current', size: 'md' },
})

type StepBadgeProps = VariantProps<typeof stepBadgeVariants> & { number: number }

/** Where a step stands among the others. Decorative: the step's text says the same. */
export const StepBadge = ({ number, status, size }: StepBadgeProps) => (
  <span aria-hidden className={stepBadgeVariants({ status, size })}>
    {status === 'done' ? <Icons.Check /> : number}
  </span>
)
