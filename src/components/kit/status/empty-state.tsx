import type { ComponentProps, ReactNode } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { useIsMobile } from '@/hooks/use-is-mobile'
import type { ButtonVariant } from '../actions/button'
import type { Icon } from '../foundations/icons'

const emptyStateVariants = tv({
  slots: {
    root: 'flex flex-col items-center gap-4 rounded-xl p-10 text-center',
    tile: [
      'grid size-12 shrink-0 place-items-center rounded-full bg-brand-background-subtle',
      'text-brand-foreground-subtle [&_svg]:size-6',
    ],
  },
  variants: {
    tone: {
      default: {},
      danger: { root: 'border-solid', tile: 'bg-danger-background-subtle text-danger-foreground-subtle' },
    },
    bordered: { true: { root: 'border border-base-border' } },
    fillOnMobile: { true: { root: 'max-md:grow max-md:justify-center' } },
  },
  compoundVariants: [{ tone: 'default', bordered: true, class: { root: 'border-dashed' } }],
  defaultVariants: { tone: 'default', bordered: true },
})

type EmptyStateProps = Omit<ComponentProps<'div'>, 'title' | 'children'> &
  VariantProps<typeof emptyStateVariants> & {
    icon: Icon
    title?: ReactNode
    /** The title is that of the whole page. */
    isPage?: boolean
    description?: ReactNode
    /** The call to action, or a function that gives it the button variant suggested for this window. */
    action?: ReactNode | ((variant: ButtonVariant) => ReactNode)
    primaryActionOnMobile?: boolean
  }

/** Stands where a list or page has nothing yet, or could not be loaded. */
export function EmptyState({
  icon: StateIcon,
  title,
  isPage = false,
  description,
  action,
  tone,
  bordered,
  fillOnMobile,
  primaryActionOnMobile = false,
  className,
  ...rest
}: EmptyStateProps) {
  const isMobile = useIsMobile()
  const Title = isPage ? 'h1' : 'h2'
  const styles = emptyStateVariants({ tone, bordered, fillOnMobile })
  return (
    <div data-slot="empty-state" className={styles.root({ className })} {...rest}>
      <span aria-hidden className={styles.tile()}>
        <StateIcon />
      </span>
      {(title || description) && (
        <div className="grid justify-items-center gap-1">
          {title && <Title className="text-sm font-semibold text-base-foreground">{title}</Title>}
          {description && (
            <p className="max-w-80 text-sm text-balance text-base-foreground-muted">{description}</p>
          )}
        </div>
      )}
      {typeof action === 'function'
        ? action(primaryActionOnMobile && isMobile ? 'primary' : 'secondary')
        : action}
    </div>
  )
}
