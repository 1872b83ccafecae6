import type { ComponentProps } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'

const cardVariants = tv({
  base: 'rounded-xl p-6 shadow-sm',
  variants: {
    level: {
      lowest: 'bg-base-background',
      low: 'bg-base-background-muted',
      base: 'bg-disable-background',
      high: 'bg-disable-background',
      highest: 'bg-base-border',
    },
    compactOnMobile: { true: 'max-md:p-3' },
  },
  defaultVariants: { level: 'lowest', compactOnMobile: true },
})

/** A padded surface. One with a heading holds `Card.Header` (`Title`, `Description`, `Action`) and `Card.Content`. */
export const Card = Object.assign(Surface, { Header, Title, Description, Action, Content })

function Surface({
  level,
  compactOnMobile,
  className,
  ...rest
}: ComponentProps<'div'> & VariantProps<typeof cardVariants>) {
  return <div className={cardVariants({ level, compactOnMobile, className })} {...rest} />
}

function Header({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="card-header"
      className={cn('grid grid-cols-[minmax(0,1fr)_auto] items-start gap-x-4 gap-y-1 pb-4', className)}
      {...rest}
    />
  )
}

function Title({ as: Heading = 'h2', className, ...rest }: ComponentProps<'h2'> & { as?: 'h2' | 'h3' }) {
  return (
    <Heading
      data-slot="card-title"
      className={cn('col-start-1 text-base font-semibold text-base-foreground', className)}
      {...rest}
    />
  )
}

function Description({ className, ...rest }: ComponentProps<'p'>) {
  return (
    <p
      data-slot="card-description"
      className={cn('col-start-1 text-sm text-base-foreground-muted', className)}
      {...rest}
    />
  )
}

function Action({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="card-action"
      className={cn('col-start-2 row-span-2 row-start-1 flex items-center gap-2', className)}
      {...rest}
    />
  )
}

function Content({ className, ...rest }: ComponentProps<'div'>) {
  return <div data-slot="card-content" className={className} {...rest} />
}
