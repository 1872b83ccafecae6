import type { ComponentProps } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import type { Icon } from '../foundations/icons'

const iconBadgeVariants = tv({
  slots: {
    ring: 'inline-flex shrink-0 rounded-full',
    disc: 'grid size-full place-items-center rounded-full',
  },
  variants: {
    tone: {
      brand: {
        ring: 'bg-brand-background-subtle',
        disc: 'bg-brand-background-subtle-hover text-brand-foreground-subtle',
      },
      danger: {
        ring: 'bg-danger-background-subtle',
        disc: 'bg-danger-background-subtle text-danger-foreground-subtle',
      },
      success: {
        ring: 'bg-success-background-subtle',
        disc: 'bg-success-background-subtle text-success-foreground-subtle',
      },
    },
    size: {
      md: { ring: 'size-10 p-1.5', disc: '[&_svg]:size-4.5' },
      lg: { ring: 'size-14 p-2', disc: '[&_svg]:size-6' },
    },
  },
  defaultVariants: { tone: 'brand', size: 'md' },
})

type IconBadgeProps = Omit<ComponentProps<'span'>, 'children'> &
  VariantProps<typeof iconBadgeVariants> & { icon: Icon }

export function IconBadge({ icon: BadgeIcon, tone, size, className, ...rest }: IconBadgeProps) {
  const { ring, disc } = iconBadgeVariants({ tone, size })
  return (
    <span data-slot="icon-badge" className={ring({ className })} {...rest}>
      <span aria-hidden className={disc()}>
        <BadgeIcon />
      </span>
    </span>
  )
}
