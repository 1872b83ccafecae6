import { Dialog as DialogPrimitive } from 'radix-ui'
import { use, useRef, type ComponentProps, type CSSProperties } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'
import { t } from '@/i18n'
import { IconButton } from '../actions/icon-button'
import { Icons } from '../foundations/icons'
import { holdFocus, rememberFocus } from './focus-return'
import { UnaskedContext, UnaskedRoot } from './unasked-dialogs'

/**
 * Every dialog: `Root` holding an optional `Trigger` and one `Content` with `Header` (`Title`, `Description`),
 * the body, and `Footer` with the buttons, the cancelling one first and inside `Close`.
 */
export const Dialog = {
  Root,
  Trigger,
  Close,
  Content,
  Header,
  Footer,
  Title,
  Description,
}

const dialogVariants = tv({
  slots: {
    overlay: [
      'fixed inset-0 z-50 grid justify-items-center overflow-y-auto bg-backdrop-dark',
      'animate-fade-in data-[state=closed]:animate-fade-out max-md:grid-rows-[minmax(0,1fr)] max-md:items-end max-md:pt-8',
      // A dialog over a dialog does not darken the page twice.
      '[[data-slot=dialog-overlay]~&]:bg-transparent',
    ],
    box: [
      'group/dialog relative flex w-full flex-col gap-4 bg-base-background p-6 text-base-foreground shadow-xl',
      // Over another dialog there is no shade that would set its edge off.
      'outline-none [[data-slot=dialog-overlay]~*>&]:ring-1 [[data-slot=dialog-overlay]~*>&]:ring-base-border',
      'max-md:max-h-full max-md:overflow-y-auto max-md:rounded-t-2xl',
      'max-md:pb-[calc(--spacing(6)+env(safe-area-inset-bottom))]',
      'max-md:animate-sheet-in max-md:data-[state=closed]:animate-sheet-out',
    ],
    close: 'absolute top-4 right-4',
  },
  variants: {
    placement: {
      center: {
        overlay: 'md:items-center md:p-4',
        box: 'md:animate-pop-in md:rounded-2xl md:data-[state=closed]:animate-pop-out',
      },
      bottom: {
        overlay: 'items-end',
        box: [
          'rounded-t-2xl pb-[calc(--spacing(6)+env(safe-area-inset-bottom))]',
          'md:animate-sheet-in md:data-[state=closed]:animate-sheet-out',
        ],
      },
    },
    size: {
      default: { box: 'md:max-w-lg' },
      xl: { box: 'md:max-w-xl' },
      medium: { box: 'md:max-w-2xl' },
      wide: { box: 'md:max-w-4xl' },
      xWide: { box: 'md:max-w-6xl' },
      /** The whole window, for content that brings its own header. */
      screen: {
        overlay: 'max-md:pt-0 md:p-0 md:pr-[env(safe-area-inset-right)] md:pl-[env(safe-area-inset-left)]',
        box: 'h-dvh gap-0 rounded-none p-0 max-md:rounded-none max-md:pb-0 md:max-w-none md:rounded-none',
      },
    },
  },
  defaultVariants: { placement: 'center', size: 'default' },
})

/** The desktop window moves when its top strip is dragged; a dialog lying over that strip takes the pointer back. */
const NO_DRAG: CSSProperties & { WebkitAppRegion: string } = { WebkitAppRegion: 'no-drag' }

function Root(props: ComponentProps<typeof DialogPrimitive.Root>) {
  const RootOfKind = use(UnaskedContext) ? UnaskedRoot : DialogPrimitive.Root
  return <RootOfKind {...props} />
}

function Trigger(props: ComponentProps<typeof DialogPrimitive.Trigger>) {
  return <DialogPrimitive.Trigger data-slot="dialog-trigger" {...props} />
}

function Close(props: ComponentProps<typeof DialogPrimitive.Close>) {
  return <DialogPrimitive.Close data-slot="dialog-close" {...props} />
}

type ContentProps = ComponentProps<typeof DialogPrimitive.Content> &
  VariantProps<typeof dialogVariants> & {
    /** Whether Escape, a press outside and the close button may close the dialog. */
    isDismissible?: boolean
    /** `content` focuses the box itself, so that no control inside shows a focus ring. */
    initialFocus?: 'firstFocusable' | 'content'
    overlayClassName?: string
    closeClassName?: string
  }

function Content({
  placement,
  size,
  isDismissible = true,
  initialFocus = 'firstFocusable',
  className,
  overlayClassName,
  closeClassName,
  onEscapeKeyDown,
  onInteractOutside,
  onOpenAutoFocus,
  onCloseAutoFocus,
  children,
  ...rest
}: ContentProps) {
  const styles = dialogVariants({ placement, size })
  const giveFocusBack = useRef<() => boolean>(undefined)
  const isLayerPressedAway = useRef(false)
  return (
    <DialogPrimitive.Portal>
      <DialogPrimitive.Overlay
        data-slot="dialog-overlay"
        ref={(overlay) => {
          if (!overlay) return undefined
          giveFocusBack.current = rememberFocus()
          return holdFocus(overlay)
        }}
        className={styles.overlay({ className: overlayClassName })}
        style={NO_DRAG}
        onClickCapture={(event) => {
          // While it fades out, a second press must not repeat the first.
          if (event.currentTarget.dataset['state'] !== 'closed') return
          event.preventDefault()
          event.stopPropagation()
        }}
        onPointerDownCapture={({ currentTarget }) => {
          isLayerPressedAway.current = hasOpenLayerAbove(currentTarget)
        }}
      >
        <DialogPrimitive.Content
          data-slot="dialog-content"
          data-dismissible={isDismissible || undefined}
          className={styles.box({ className })}
          onEscapeKeyDown={(event) => {
            if (isDismissible) onEscapeKeyDown?.(event)
            else event.preventDefault()
          }}
          onInteractOutside={(event) => {
            const { originalEvent } = event.detail
            if (!isDismissible || isLayerPressedAway.current || isNoticeOrScrollBar(originalEvent)) {
              event.preventDefault()
            } else onInteractOutside?.(event)
          }}
          onOpenAutoFocus={(event) => {
            if (initialFocus === 'content' && event.currentTarget instanceof HTMLElement) {
              event.preventDefault()
              event.currentTarget.focus()
            }
            onOpenAutoFocus?.(event)
          }}
          onCloseAutoFocus={(event) => {
            onCloseAutoFocus?.(event)
            if (!event.defaultPrevented && giveFocusBack.current?.()) event.preventDefault()
          }}
          {...rest}
        >
          {children}
          {isDismissible && <CloseButton className={styles.close({ className: closeClassName })} />}
        </DialogPrimitive.Content>
      </DialogPrimitive.Overlay>
    </DialogPrimitive.Portal>
  )
}

const CloseButton = ({ className }: { className: string }) => (
  <Close asChild>
    <IconButton size="sm" icon={<Icons.Close />} aria-label={t('common.close')} className={className} />
  </Close>
)

/** A press beside an open calendar or menu closes only that. */
const hasOpenLayerAbove = (overlay: Element) =>
  [...document.querySelectorAll('[data-radix-popper-content-wrapper] > [data-state=open]')].some(
    (layer) => overlay.compareDocumentPosition(layer) & Node.DOCUMENT_POSITION_FOLLOWING,
  )

/** Neither closing a notice nor scrolling a tall dialog means leaving it. */
function isNoticeOrScrollBar(event: Event) {
  const { target } = event
  if (!(target instanceof Element)) return false
  const isOnScrollBar =
    event instanceof PointerEvent &&
    target.matches('[data-slot=dialog-overlay]') &&
    event.clientX >= target.clientWidth
  return Boolean(target.closest('[data-sonner-toaster]')) || isOnScrollBar
}

function Header({ className, ...rest }: ComponentProps<'div'>) {
  return <div data-slot="dialog-header" className={cn('flex flex-col gap-3', className)} {...rest} />
}

function Footer({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="dialog-footer"
      className={cn('flex flex-col-reverse gap-2 pt-2 sm:flex-row sm:justify-end', className)}
      {...rest}
    />
  )
}

function Title({ className, ...rest }: ComponentProps<typeof DialogPrimitive.Title>) {
  return (
    <DialogPrimitive.Title
      data-slot="dialog-title"
      className={cn(
        'border-b border-base-border pb-3 text-lg font-semibold group-data-dismissible/dialog:pr-8',
        className,
      )}
      {...rest}
    />
  )
}

function Description({ className, ...rest }: ComponentProps<typeof DialogPrimitive.Description>) {
  return (
    <DialogPrimitive.Description
      data-slot="dialog-description"
      className={cn('text-sm text-base-foreground-muted', className)}
      {...rest}
    />
  )
}
