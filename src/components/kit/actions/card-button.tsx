import type { ComponentProps } from 'react'
import { cn, tv } from 'tailwind-variants'

/** Makes a whole card or row clickable without a look of its own. */
export function CardButton({ type = 'button', className, ...rest }: ComponentProps<'button'>) {
  return (
    <button
      data-slot="card-button"
      type={type}
      className={cn('cursor-pointer text-left transition-colors focus-ring', className)}
      {...rest}
    />
  )
}

/** A button laid over the whole of its nearest positioned ancestor. */
export const overlayButtonVariants = tv({
  base: 'absolute inset-0 cursor-pointer rounded-[inherit] focus-ring-inset',
})
