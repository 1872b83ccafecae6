import { useId, type ComponentProps, type ReactNode } from 'react'
import { tv, type VariantProps } from 'tailwind-variants'
import { IconButton } from '../actions/icon-button'
import { Icons, type Icon } from '../foundations/icons'

const bannerVariants = tv({
  slots: {
    root: '',
    strip: 'relative flex flex-wrap items-center gap-3 rounded-xl border max-md:items-start',
    tile: 'grid size-9 shrink-0 place-items-center rounded-full [&_svg]:size-5',
    text: 'min-w-0 flex-1',
    heading: 'font-semibold text-base-foreground',
    description: 'text-base-foreground-muted',
    actions: 'flex items-center gap-2 empty:hidden max-sm:w-full',
    close: 'max-sm:absolute max-sm:top-2 max-sm:right-2',
    body: 'w-full',
  },
  variants: {
    variant: {
      brand: {
        strip: 'border-brand-border bg-brand-background-subtle',
        tile: 'border border-brand-border bg-base-background',
      },
      info: {
        strip: 'border-brand-border bg-brand-background-subtle',
        tile: 'border border-brand-border text-brand-foreground-subtle',
      },
      neutral: {
        strip: 'border-base-border bg-base-background',
        tile: 'border border-base-border bg-base-background-muted text-base-foreground',
      },
      error: {
        strip: 'border-danger-border bg-danger-background-subtle',
        tile: 'bg-danger-background text-danger-foreground',
        heading: 'text-danger-foreground-subtle',
      },
      warning: {
        strip: 'border-warning-border bg-warning-background-subtle',
        tile: 'bg-warning-background text-warning-foreground',
        heading: 'text-warning-foreground-subtle',
      },
      success: {
        strip: 'border-success-border bg-success-background-subtle',
        tile: 'bg-success-background text-success-foreground',
        heading: 'text-success-foreground-subtle',
      },
    },
    placement: {
      inline: { strip: 'p-4 max-sm:p-3', heading: 'text-base', description: 'text-sm' },
      floating: {
        root: 'pointer-events-none absolute inset-x-4 bottom-4 z-40 flex justify-center md:bottom-6',
        strip: [
          'pointer-events-auto w-full animate-rise-in p-3 shadow-lg ring-4 ring-base-background',
          'sm:w-fit sm:max-w-full',
        ],
        heading: 'text-sm sm:truncate xl:text-base',
        description: 'text-xs sm:truncate xl:text-sm',
      },
      floatingContent: {
        root: [
          'pointer-events-none absolute inset-x-0 bottom-4 z-40 mx-auto flex max-w-4xl justify-center px-6',
          'md:bottom-6',
        ],
        strip: 'pointer-events-auto w-full animate-rise-in p-3 shadow-lg ring-4 ring-base-background',
        heading: 'text-sm xl:text-base',
        description: 'text-xs xl:text-sm',
      },
      compact: {
        strip: 'items-start gap-2 p-3',
        tile: 'size-8 [&_svg]:size-4',
        text: 'min-w-48',
        heading: 'text-sm',
        description: 'text-xs max-md:text-sm',
        actions: 'max-md:w-full max-md:*:flex-1',
        close: 'max-md:absolute max-md:top-2 max-md:right-2',
      },
      stacked: {
        strip: 'items-start gap-2 p-3',
        tile: 'size-8 [&_svg]:size-4',
        heading: 'text-sm',
        description: 'text-sm',
        actions: 'w-full *:flex-1',
        close: 'absolute top-2 right-2',
      },
    },
    hasBody: { true: '' },
    hasIcon: { true: '' },
    isDismissible: { true: { text: 'max-sm:pr-8' } },
  },
  compoundVariants: [
    {
      placement: ['inline', 'floating', 'floatingContent'],
      hasBody: false,
      class: { strip: 'sm:flex-nowrap' },
    },
    {
      placement: ['inline', 'floating', 'floatingContent'],
      hasIcon: true,
      class: { actions: 'max-sm:pl-12' },
    },
    {
      placement: ['inline', 'floating', 'floatingContent'],
      variant: 'brand',
      class: { description: 'max-sm:hidden' },
    },
    { placement: 'inline', hasIcon: true, class: { body: 'pl-12' } },
    { placement: 'compact', isDismissible: true, class: { text: 'max-md:pr-8', actions: 'max-sm:pl-10' } },
    { placement: 'stacked', isDismissible: true, class: { text: 'pr-8' } },
  ],
  defaultVariants: { variant: 'brand', placement: 'inline', hasBody: false },
})

type BannerProps = Omit<ComponentProps<'section'>, 'title'> &
  Pick<VariantProps<typeof bannerVariants>, 'variant' | 'placement'> & {
    title: ReactNode
    description?: ReactNode
    icon?: Icon
    actions?: ReactNode
    dismiss?: { label: string; onDismiss: () => void }
  }

/** A titled message with its actions. `className` goes to the outer element, the rest to the named region. */
export function Banner({
  title,
  description,
  icon: BannerIcon,
  actions,
  dismiss,
  variant,
  placement,
  className,
  children,
  ...rest
}: BannerProps) {
  const titleId = useId()
  const styles = bannerVariants({
    variant,
    placement,
    hasBody: Boolean(children),
    hasIcon: Boolean(BannerIcon),
    isDismissible: Boolean(dismiss),
  })

  return (
    <div data-slot="banner" className={styles.root({ className })}>
      <section aria-labelledby={titleId} className={styles.strip()} {...rest}>
        {BannerIcon && (
          <span aria-hidden className={styles.tile()}>
            <BannerIcon />
          </span>
        )}
        <div className={styles.text()}>
          <h2 id={titleId} className={styles.heading()}>
            {title}
          </h2>
          {description && <p className={styles.description()}>{description}</p>}
        </div>
        <div className={styles.actions()}>{actions}</div>
        {dismiss && (
          <IconButton
            size="sm"
            icon={<Icons.X />}
            aria-label={dismiss.label}
            className={styles.close()}
            onClick={dismiss.onDismiss}
          />
        )}
        {children && <div className={styles.body()}>{children}</div>}
      </section>
    </div>
  )
}
