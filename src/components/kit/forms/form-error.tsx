/*
 * Shows an error text in a danger-coloured paragraph, and renders nothing at all while the text is
 * missing or empty.
 */
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

type FormErrorProps = Omit<ComponentProps<'p'>, 'children'> & { errorMessage?: string }

export function FormError({ errorMessage, className, ...props }: FormErrorProps) {
  if (!errorMessage) return null
  return (
    <p data-slot="form-error" className={cn('text-sm text-danger-ring', className)} {...props}>
      {errorMessage}
    </p>
  )
}
