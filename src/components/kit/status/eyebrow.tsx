import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** The small upper-case label above a heading or a section. */
export function Eyebrow({ className, ...rest }: ComponentProps<'span'>) {
  return (
    <span
      className={cn('text-sm font-semibold tracking-widest text-base-foreground uppercase', className)}
      {...rest}
    />
  )
}
