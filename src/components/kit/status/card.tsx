import type { ComponentProps } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'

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

export function Card({
  level,
  compactOnMobile,
  className,
  ...rest
}: ComponentProps<'div'> & VariantProps<typeof cardVariants>) {
  return <div className={cardVariants({ level, compactOnMobile, className })} {...rest} />
}
