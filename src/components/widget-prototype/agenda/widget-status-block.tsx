/*
 * Lays out an icon, a title and an optional description and action in a centred column, with role
 * status so that screen readers announce changes to it.
 */
import type { ReactNode } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import type { Icon } from '@/components/kit/foundations/icons'

/**
 * Each slot becomes a function that returns its classes. The large size overrides just the icon
 * and the title; spacing and description are the same in both.
 */
const statusBlockVariants = tv({
  slots: {
    root: 'flex flex-col items-center gap-3 px-2 py-3 text-center text-balance',
    icon: 'size-4 text-base-foreground-muted',
    title: 'text-sm font-semibold',
  },
  variants: { size: { md: {}, lg: { icon: 'size-5', title: 'text-base' } } },
  defaultVariants: { size: 'md' },
})

type WidgetStatusBlockProps = VariantProps<typeof statusBlockVariants> & {
  icon: Icon
  title: string
  description?: string
  action?: ReactNode
}

/** What the sheet says when there is nothing to list, or something to decide. */
export function WidgetStatusBlock({
  icon: StatusIcon,
  title,
  description,
  action,
  size,
}: WidgetStatusBlockProps) {
  // When the caller gives no size, undefined is passed on and the default md applies.
  const styles = statusBlockVariants({ size })
  return (
    <div role="status" className={styles.root()}>
      <StatusIcon aria-hidden className={styles.icon()} />
      <div className="grid gap-1">
        <p className={styles.title()}>{title}</p>
        {description && <p className="text-xs text-base-foreground-muted">{description}</p>}
      </div>
      {action}
    </div>
  )
}
