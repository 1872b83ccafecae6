import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** A small round button inside the pill, whose press moves no widget and whose click is not the pill's. */
export const PillActionButton = ({ className, onClick, ...props }: ComponentProps<'button'>) => (
  <button
    type="button"
    className={cn(
      'grid size-6 shrink-0 place-items-center rounded-full bg-white-100/15 transition-colors focus-ring-inset',
      'hover:bg-white-100/30 disabled:opacity-50 aria-expanded:bg-white-100 aria-expanded:text-base-foreground',
      className,
    )}
    onPointerDown={(event) => event.stopPropagation()}
    onClick={(event) => {
      event.stopPropagation()
      onClick?.(event)
    }}
    {...props}
  />
)
