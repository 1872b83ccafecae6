import { Slot } from 'radix-ui'
import type { ComponentProps } from 'react'
import { tv } from 'tailwind-variants'
import { Badge } from '@/components/kit/status/badge'
import type { Icon } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'

const sidebarItemVariants = tv({
  base: [
    'flex min-h-9 w-full items-center gap-3 rounded-md px-2.5 py-1.5 text-left text-sm font-medium',
    'text-base-foreground-muted transition-colors focus-ring-inset hover:bg-base-background/70',
    'hover:text-base-foreground max-md:min-h-11 max-md:text-base [&_svg]:size-4.5 [&_svg]:shrink-0',
  ],
  variants: {
    isActive: {
      true: [
        'bg-base-background font-semibold text-brand-foreground-subtle shadow-sm hover:bg-base-background',
        'hover:text-brand-foreground-subtle',
      ],
    },
    isFolded: { true: 'w-9 justify-center px-0' },
  },
})

type SidebarItemProps = ComponentProps<'button'> & {
  icon: Icon
  label: string
  badge?: string
  isActive?: boolean
  /** Only the icon shows; the label moves into a tooltip. */
  isFolded: boolean
  /** Gives the look to the one child element, a link. */
  asChild?: boolean
}

export function SidebarItem({
  icon: ItemIcon,
  label,
  badge,
  isActive = false,
  isFolded,
  asChild = false,
  children,
  ...rest
}: SidebarItemProps) {
  const Element = asChild ? Slot.Root : 'button'
  const item = (
    <Element
      type={asChild ? undefined : 'button'}
      aria-label={isFolded ? label : undefined}
      aria-current={isActive ? 'page' : undefined}
      className={sidebarItemVariants({ isActive, isFolded })}
      {...rest}
    >
      <ItemIcon aria-hidden />
      {!isFolded && (
        <>
          <span className="min-w-0">{label}</span>
          {/* A space between the words for screen readers; the layout drops it. */}{' '}
          {badge && (
            <Badge size="xs" className="ml-auto">
              {badge}
            </Badge>
          )}
        </>
      )}
      <Slot.Slottable>{children}</Slot.Slottable>
    </Element>
  )
  if (!isFolded) return item
  return (
    <Tooltip.Root>
      <Tooltip.Trigger asChild>{item}</Tooltip.Trigger>
      <Tooltip.Content side="right">{label}</Tooltip.Content>
    </Tooltip.Root>
  )
}
