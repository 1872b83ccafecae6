import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** Words about something that is going on: a light passes over them. */
export const ShimmerText = ({ className, ...props }: ComponentProps<'span'>) => (
  <span
    className={cn(
      'animate-text-sweep bg-linear-to-r from-base-foreground-placeholder via-brand-ring to-base-foreground-placeholder bg-size-[200%_100%] bg-clip-text text-transparent',
      className,
    )}
    {...props}
  />
)
