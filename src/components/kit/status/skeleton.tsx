import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** Stands where content will be; the caller gives its size. */
export function Skeleton({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="skeleton"
      className={cn('animate-pulse rounded-md bg-disable-background', className)}
      {...props}
    />
  )
}
