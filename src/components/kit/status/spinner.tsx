/*
 * Draws a turning ring in the colour of the surrounding text; it is hidden from screen readers, so
 * words beside it have to say what is going on.
 */
import type { ComponentProps } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'

const spinnerVariants = tv({
  base: 'inline-block shrink-0 animate-spinner-spin rounded-full border-2 border-current/25 border-t-current',
  variants: { size: { xs: 'size-3', sm: 'size-4' } },
  defaultVariants: { size: 'sm' },
})

type SpinnerProps = ComponentProps<'span'> & VariantProps<typeof spinnerVariants>

export function Spinner({ size, className, ...props }: SpinnerProps) {
  return <span data-slot="spinner" aria-hidden className={spinnerVariants({ size, className })} {...props} />
}
