import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** Examples side by side, wrapping where the window is narrow. */
export function Row({ className, ...rest }: ComponentProps<'div'>) {
  return <div className={cn('flex flex-wrap items-center gap-3', className)} {...rest} />
}
