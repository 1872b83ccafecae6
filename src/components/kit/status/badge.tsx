import { Slot } from 'radix-ui'
import type { ComponentProps, ReactElement } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'

const badgeVariants = tv({
  slots: {
    root: [
      'inline-flex w-fit shrink-0 items-center justify-center gap-1 rounded-full border border-transparent',
      'font-medium whitespace-nowrap focus-ring',
    ],
    mark: 'pointer-events-none size-3',
  },
  variants: {
    appearance: { fill: '', soft: '', outline: { root: 'bg-transparent' } },
    color: { default: '', brand: '', success: '', warning: '', danger: '', disabled: '' },
    size: {
      xs: { root: 'h-4.5 px-0.5 text-xs' },
      sm: { root: 'h-6 px-1 text-sm' },
      base: { root: 'h-7 px-2 text-sm' },
      lg: { root: 'h-9 px-4 text-base', mark: 'size-4' },
    },
    fitIcon: { true: { mark: 'shrink-0' } },
  },
  compoundVariants: [
    { fitIcon: true, size: 'xs', class: { root: 'has-[>svg:first-child]:pl-1.5' } },
    { fitIcon: true, size: 'sm', class: { root: 'has-[>svg:first-child]:pl-2' } },
    { fitIcon: true, size: 'base', class: { root: 'has-[>svg:first-child]:pl-3' } },
    { fitIcon: true, size: 'lg', class: { root: 'has-[>svg:first-child]:pl-5' } },

    {
      appearance: 'fill',
      color: 'default',
      class: { root: 'bg-base-background-subtle text-base-foreground-subtle' },
    },
    { appearance: 'fill', color: 'brand', class: { root: 'bg-brand-background text-brand-foreground' } },
    {
      appearance: 'fill',
      color: 'success',
      class: { root: 'bg-success-background text-success-foreground' },
    },
    {
      appearance: 'fill',
      color: 'warning',
      class: { root: 'bg-warning-background text-warning-foreground' },
    },
    { appearance: 'fill', color: 'danger', class: { root: 'bg-danger-background text-danger-foreground' } },

    {
      appearance: 'soft',
      color: 'default',
      class: { root: 'bg-base-background-hover text-base-foreground' },
    },
    {
      appearance: 'soft',
      color: 'brand',
      class: { root: 'bg-brand-background-subtle text-brand-foreground-subtle' },
    },
    {
      appearance: 'soft',
      color: 'success',
      class: { root: 'bg-success-background-subtle text-success-foreground-subtle' },
    },
    {
      appearance: 'soft',
      color: 'warning',
      class: { root: 'bg-warning-background-subtle text-warning-foreground-subtle' },
    },
    {
      appearance: 'soft',
      color: 'danger',
      class: { root: 'bg-danger-background-subtle text-danger-foreground-subtle' },
    },
    {
      appearance: ['fill', 'soft'],
      color: 'disabled',
      class: { root: 'bg-disable-background text-disable-foreground' },
    },

    { appearance: 'outline', color: 'default', class: { root: 'border-base-border text-base-foreground' } },
    {
      appearance: 'outline',
      color: 'brand',
      class: { root: 'border-brand-border text-brand-foreground-subtle' },
    },
    {
      appearance: 'outline',
      color: 'success',
      class: { root: 'border-success-border text-success-foreground-subtle' },
    },
    {
      appearance: 'outline',
      color: 'warning',
      class: { root: 'border-warning-border text-warning-foreground-subtle' },
    },
    {
      appearance: 'outline',
      color: 'danger',
      class: { root: 'border-danger-border text-danger-foreground-subtle' },
    },
    {
      appearance: 'outline',
      color: 'disabled',
      class: { root: 'border-disable-border text-disable-foreground' },
    },
  ],
  defaultVariants: { appearance: 'soft', color: 'brand', size: 'base' },
})

type BadgeProps = Omit<ComponentProps<'span'>, 'color'> &
  VariantProps<typeof badgeVariants> & {
    /** An icon element, drawn first. */
    icon?: ReactElement
    asChild?: boolean
  }

export function Badge({
  appearance,
  color,
  size,
  fitIcon,
  icon,
  asChild = false,
  className,
  children,
  ...rest
}: BadgeProps) {
  const styles = badgeVariants({ appearance, color, size, fitIcon })
  const shared = { 'data-slot': 'badge', className: styles.root({ className }), ...rest }
  const mark = icon && <Slot.Root className={styles.mark()}>{icon}</Slot.Root>

  if (asChild) {
    return (
      <Slot.Root {...shared}>
        {mark}
        <Slot.Slottable>{children}</Slot.Slottable>
      </Slot.Root>
    )
  }
  return (
    <span {...shared}>
      {mark}
      <span className="px-1">{children}</span>
    </span>
  )
}
