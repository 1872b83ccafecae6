import { motion, useReducedMotion, type HTMLMotionProps } from 'motion/react'
import { createContext, use, useEffect, type ComponentProps, type ReactNode } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'
import { filledBrandLook } from '../actions/button-looks'

// Services set their time-outs by it too, and they do not import the kit.
export { NOTIFICATION_AUTO_DISMISS_MS } from '@/utils/times/notification-timing'

const SWIPE_DISMISS_PX = 80
const OFF_STAGE = { x: 24, opacity: 0 }
const ON_STAGE = { x: 0, opacity: 1 }
const SPRING = { type: 'spring', stiffness: 320, damping: 30 } as const

export type NotificationDismissReason = 'timeout' | 'user'

/** A transient notice: `Icon`, `Content`, `Actions` and, last, a `ProgressBar`, in a `Row` when stacked. */
export const NotificationPopup = {
  Root,
  Row,
  Panel,
  PanelItem,
  Icon,
  Content,
  Title,
  Subtitle,
  Actions,
  Action,
  SplitToggle,
  Dismiss,
  ProgressBar,
}

const iconVariants = tv({
  base: 'grid size-9 shrink-0 place-items-center rounded-md [&>*]:size-6',
  variants: {
    variant: {
      brand: 'bg-brand-background-subtle text-brand-foreground-subtle',
      info: 'bg-disable-background text-base-foreground-muted',
      destructive: 'bg-danger-background-subtle text-danger-foreground-subtle',
    },
  },
})

type Popup = {
  autoDismissMs?: number
  variant: NonNullable<VariantProps<typeof iconVariants>['variant']>
}

const PopupContext = createContext<Popup | null>(null)

function usePopup() {
  const popup = use(PopupContext)
  if (!popup) {
    throw new Error('NotificationPopup sub-components must be used within <NotificationPopup.Root>')
  }
  return popup
}

type RootProps = Omit<HTMLMotionProps<'div'>, 'children'> &
  Partial<Popup> & {
    children: ReactNode
    /** Pass a stable function: a new one starts the time afresh. */
    onDismiss?: (reason: NotificationDismissReason) => void
    swipeToDismiss?: boolean
    /** A column, for a `Row` with a `Panel` under it. */
    stacked?: boolean
  }

function Root({
  autoDismissMs,
  onDismiss,
  swipeToDismiss = false,
  stacked = false,
  variant = 'brand',
  className,
  children,
  ...rest
}: RootProps) {
  const isStill = useReducedMotion()
  useEffect(() => {
    if (!autoDismissMs || !onDismiss) return undefined
    const timer = setTimeout(() => onDismiss('timeout'), autoDismissMs)
    return () => clearTimeout(timer)
  }, [autoDismissMs, onDismiss])

  return (
    <PopupContext value={{ autoDismissMs, variant }}>
      <motion.div
        data-slot="notification-popup"
        className={cn(
          'relative flex w-full items-center gap-3 overflow-hidden rounded-xl border border-base-border',
          'bg-base-background p-3 text-base-foreground shadow-lg',
          stacked && 'flex-col items-stretch',
          className,
        )}
        initial={isStill ? false : OFF_STAGE}
        animate={ON_STAGE}
        exit={isStill ? undefined : OFF_STAGE}
        transition={SPRING}
        {...rest}
        {...(swipeToDismiss && onDismiss && swipe(onDismiss))}
      >
        {children}
      </motion.div>
    </PopupContext>
  )
}

/** Hard to pull left, easy to pull right; a release short of the limit springs back. */
function swipe(onDismiss: (reason: NotificationDismissReason) => void) {
  return {
    drag: 'x',
    dragConstraints: { left: 0, right: 0 },
    dragElastic: { left: 0.15, right: 0.9 },
    onDragEnd: (_event, { offset }) => {
      if (offset.x > SWIPE_DISMISS_PX) onDismiss('user')
    },
  } satisfies HTMLMotionProps<'div'>
}

function Row({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div data-slot="notification-popup-row" className={cn('flex items-center gap-3', className)} {...rest} />
  )
}

function Panel({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="notification-popup-panel"
      className={cn('flex flex-col border-t border-base-border pt-2', className)}
      {...rest}
    />
  )
}

type PanelItemProps = Omit<ComponentProps<'button'>, 'children'> & { meta: ReactNode; label: ReactNode }

function PanelItem({ meta, label, type = 'button', className, ...rest }: PanelItemProps) {
  return (
    <button
      data-slot="notification-popup-panel-item"
      type={type}
      className={cn(
        'flex items-center gap-3 rounded-md px-2 py-1.5 text-left text-sm transition-colors focus-ring-inset',
        'hover:bg-base-background-hover',
        className,
      )}
      {...rest}
    >
      <span className="shrink-0 font-medium tabular-nums">{meta}</span>
      <span className="truncate text-base-foreground-muted">{label}</span>
    </button>
  )
}

function Icon({ className, ...rest }: ComponentProps<'div'>) {
  const { variant } = usePopup()
  return (
    <div data-slot="notification-popup-icon" className={iconVariants({ variant, className })} {...rest} />
  )
}

function Content({ className, ...rest }: ComponentProps<'div'>) {
  return <div data-slot="notification-popup-content" className={cn('min-w-0 flex-1', className)} {...rest} />
}

function Title({ className, ...rest }: ComponentProps<'p'>) {
  return (
    <p
      data-slot="notification-popup-title"
      className={cn('truncate text-sm font-semibold', className)}
      {...rest}
    />
  )
}

function Subtitle({ className, ...rest }: ComponentProps<'p'>) {
  return (
    <p
      data-slot="notification-popup-subtitle"
      className={cn('truncate text-xs text-base-foreground-muted', className)}
      {...rest}
    />
  )
}

function Actions({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="notification-popup-actions"
      className={cn('flex shrink-0 items-center gap-1.5', className)}
      {...rest}
    />
  )
}

const BRAND_BUTTON = [...filledBrandLook, 'transition-colors focus-ring disabled:pointer-events-none']

type ActionProps = Omit<ComponentProps<'button'>, 'children'> & { label: ReactNode; subLabel?: ReactNode }

function Action({ label, subLabel, type = 'button', className, ...rest }: ActionProps) {
  return (
    <button
      data-slot="notification-popup-action"
      type={type}
      className={cn(
        'flex min-h-9 flex-col items-center justify-center rounded-md px-3 py-1 text-sm leading-tight font-semibold',
        BRAND_BUTTON,
        className,
      )}
      {...rest}
    >
      {label}
      {subLabel && <span className="text-xs font-normal opacity-90">{subLabel}</span>}
    </button>
  )
}

function SplitToggle({ type = 'button', className, ...rest }: ComponentProps<'button'>) {
  return (
    <button
      data-slot="notification-popup-split-toggle"
      type={type}
      className={cn('grid h-9 w-7 place-items-center rounded-md', BRAND_BUTTON, className)}
      {...rest}
    />
  )
}

function Dismiss({ type = 'button', className, ...rest }: ComponentProps<'button'>) {
  return (
    <button
      data-slot="notification-popup-dismiss"
      type={type}
      className={cn(
        'grid size-7 place-items-center rounded-md text-base-foreground-muted transition-colors focus-ring',
        'hover:bg-base-background-hover hover:text-base-foreground',
        className,
      )}
      {...rest}
    />
  )
}

function ProgressBar({ className, ...rest }: HTMLMotionProps<'div'>) {
  const { autoDismissMs } = usePopup()
  if (!autoDismissMs) return null
  return (
    <motion.div
      data-slot="notification-popup-progress-bar"
      aria-hidden
      className={cn('absolute inset-x-0 bottom-0 h-0.5 origin-left bg-brand-ring', className)}
      initial={{ scaleX: 1 }}
      animate={{ scaleX: 0 }}
      transition={{ duration: autoDismissMs / 1000, ease: 'linear' }}
      {...rest}
    />
  )
}
