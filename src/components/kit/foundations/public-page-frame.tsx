import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { ProductLogo } from './product-logo'

type PublicPageFrameProps = ComponentProps<'main'> & { hasSmallLogo?: boolean }

/** A page outside the layouts: the logo at its top, one card or message centred below. */
export function PublicPageFrame({
  hasSmallLogo = false,
  className,
  children,
  ...rest
}: PublicPageFrameProps) {
  return (
    <main
      data-slot="public-page-frame"
      className={cn('flex min-h-dvh flex-col items-center bg-base-background-muted p-4 sm:p-8', className)}
      {...rest}
    >
      <ProductLogo height={hasSmallLogo ? 28 : 40} />
      <div className="flex w-full grow flex-col items-center justify-center py-8">{children}</div>
    </main>
  )
}
