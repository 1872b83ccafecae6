import type { ComponentProps } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import type { Icon } from '../foundations/icons'

const changeListItemVariants = tv({
  slots: {
    row: 'flex items-start gap-3 text-sm text-base-foreground',
    tile: 'grid shrink-0 place-items-center',
  },
  variants: {
    variant: {
      brand: { tile: 'size-8 rounded-md bg-brand-background-subtle text-brand-foreground-subtle' },
      plain: { tile: 'size-5 text-base-foreground-muted' },
    },
  },
  defaultVariants: { variant: 'brand' },
})

type ChangeListItemProps = ComponentProps<'li'> & VariantProps<typeof changeListItemVariants> & { icon: Icon }

/** One thing that changes or is offered: an icon before its text, in a list. */
export function ChangeListItem({
  icon: ItemIcon,
  variant,
  className,
  children,
  ...rest
}: ChangeListItemProps) {
  const { row, tile } = changeListItemVariants({ variant })
  return (
    <li data-slot="change-list-item" className={row({ className })} {...rest}>
      <span aria-hidden className={tile()}>
        <ItemIcon />
      </span>
      <div className="min-w-0 flex-1 self-center">{children}</div>
    </li>
  )
}
