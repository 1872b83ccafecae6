/*
 * Draws a label with a star after required fields; the star is hidden from screen readers, so the
 * control has to carry aria-required itself, as the form field arranges.
 */
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

export function Label({
  isRequired = false,
  className,
  children,
  ...props
}: ComponentProps<'label'> & { isRequired?: boolean }) {
  return (
    <label
      data-slot="label"
      className={cn(
        'text-sm font-medium text-base-foreground peer-disabled:text-disable-foreground',
        className,
      )}
      {...props}
    >
      {children}
      {isRequired && (
        <span data-slot="label-required" aria-hidden className="ml-0.5 text-danger-ring">
          *
        </span>
      )}
    </label>
  )
}
