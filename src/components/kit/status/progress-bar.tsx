/*
 * Draws a bar that is filled by the share value has of max, and tells assistive technology the
 * same through the progressbar role.
 */
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

type ProgressBarProps = Omit<ComponentProps<'div'>, 'children'> & {
  value: number
  max?: number
  /** Read out in place of the number. */
  valueText?: string
}

/** Name it with `aria-label` or `aria-labelledby`. */
export function ProgressBar({ value, max = 1, valueText, className, ...props }: ProgressBarProps) {
  // Kept between 0 and 1: 3 of 4 fills 75%, 5 of 4 fills 100%. A max of 0 gives an empty bar
  // instead of a division by zero.
  const part = max > 0 ? Math.min(Math.max(value / max, 0), 1) : 0
  return (
    <div
      data-slot="progress-bar"
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={value}
      aria-valuetext={valueText}
      className={cn('h-2 overflow-hidden rounded-full bg-disable-background', className)}
      {...props}
    >
      <div
        className="h-full rounded-full bg-brand-background transition-[width] duration-1000 ease-linear motion-reduce:transition-none"
        style={{ width: `${part * 100}%` }}
      />
    </div>
  )
}
