import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

/** A transcript can have thousands of lines. They stand in blocks, and the browser lays out only the blocks in view. */
export const LINES_PER_BLOCK = 50

export const LineBlock = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="line-block"
    className={cn(
      'grid [contain-intrinsic-height:auto_96rem] [content-visibility:var(--when-unseen)]',
      className,
    )}
    {...rest}
  />
)
