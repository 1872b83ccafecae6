import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'

type MobileStickyActionProps = ComponentProps<'div'> & {
  /** For a page whose empty state already offers the same action. */
  hiddenOnMobile?: boolean
}

/** A page header's action: in place on wide screens, a bar along the bottom edge on narrow ones. */
export function MobileStickyAction({ hiddenOnMobile = false, className, ...rest }: MobileStickyActionProps) {
  return (
    <div
      data-slot="mobile-sticky-action"
      data-hidden-on-mobile={hiddenOnMobile || undefined}
      className={cn(
        'max-md:fixed max-md:inset-x-0 max-md:bottom-0 max-md:z-30 max-md:grid max-md:border-t max-md:border-base-border',
        'max-md:bg-base-background max-md:p-4 max-md:pb-[calc(1rem+env(safe-area-inset-bottom))]',
        'flat:static flat:border-none flat:p-0',
        hiddenOnMobile && 'max-md:hidden',
        className,
      )}
      {...rest}
    />
  )
}

/** For the scrolling content of a page that shows the bar: its last rows stay clear of it. */
export const mobileStickyActionOffset = 'max-md:pb-[calc(4.5rem+env(safe-area-inset-bottom))]'
