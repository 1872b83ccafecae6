import { Toaster as ToastHost, type ToasterProps } from 'sonner'
import { buttonVariants } from '../actions/button'
import { Icons } from '../foundations/icons'
import { useIsDark } from '../foundations/use-is-dark'
import { isDesktopMac } from '@/utils/client-environment'

const icons: ToasterProps['icons'] = {
  success: <Icons.CircleCheck className="size-6" />,
  error: <Icons.AlertCircle className="size-6" />,
  warning: <Icons.TriangleAlert className="size-6" />,
  info: <Icons.Info className="size-6" />,
  loading: <Icons.LoaderCircle className="size-6 animate-spin" />,
  close: <Icons.X />,
}

/** The library's style sheet stands outside the layers, so what it also sets needs the exclamation mark. */
const classNames: NonNullable<ToasterProps['toastOptions']>['classNames'] = {
  toast: [
    // An open dialog takes the page's pointer away; the notices above it keep theirs.
    'group pointer-events-auto animate-arrive! grid w-full grid-cols-[auto_auto_auto_1fr] items-start gap-y-2 rounded-xl',
    'border border-base-border p-3 pr-10 shadow-lg',
    // Under a shorter one its last lines stood out, and read like its own: "Patient linked", "8:05 AM", "Open".
    'data-[front=false]:data-[expanded=false]:not-focus-within:*:invisible',
  ].join(' '),
  default: 'bg-base-background text-base-foreground',
  loading: 'bg-base-background text-base-foreground',
  success: 'border-success-border bg-success-background-subtle text-success-foreground-subtle',
  error: 'border-danger-border bg-danger-background-subtle text-danger-foreground-subtle',
  warning: 'border-warning-border bg-warning-background-subtle text-warning-foreground-subtle',
  info: 'border-brand-border bg-brand-background-subtle text-brand-foreground-subtle',
  icon: 'relative col-start-1 row-start-1 mr-3 size-6',
  content: 'col-span-3 col-start-2 row-start-1 min-w-0',
  title: 'text-base leading-snug font-semibold',
  description: 'text-sm text-base-foreground!',
  actionButton: buttonVariants({
    variant: 'primary',
    size: 'sm',
    className: 'col-start-2 row-start-2 justify-self-start',
  }),
  cancelButton: buttonVariants({
    variant: 'secondary',
    size: 'sm',
    className: 'col-start-3 row-start-2 ml-3',
  }),
  closeButton: [
    'absolute top-3 right-2 grid size-6 place-items-center rounded-sm text-base-foreground',
    'bg-transparent! transition-colors focus-ring hover:bg-base-background-hover!',
  ].join(' '),
}

/** The strip that moves the window (`data-mac-titlebar:pt-11`). */
const TITLE_BAR = isDesktopMac ? '2.75rem' : '0px'

/**
 * Between a page's header and the tools below it: there one line leaves the middle of every button free, on all pages.
 * Below the cards, too: "Join & start" waits for no notice. Never below the window, which may be low.
 */
const BELOW_HEADERS = {
  top: `min(${TITLE_BAR} + var(--mobile-header-height, 0px) + var(--banners-height, 0px) + max(3.25rem, var(--cards-height, 0px)), 100dvh - 8rem)`,
}

/** The one host of the notices that screens raise with the library's `toast` functions. */
export function Toaster(props: ToasterProps) {
  return (
    <ToastHost
      position="top-right"
      offset={BELOW_HEADERS}
      mobileOffset={BELOW_HEADERS}
      theme={useIsDark() ? 'dark' : 'light'}
      closeButton
      icons={icons}
      // So wide that most texts take one line. Menus and lists lie above them: somebody has opened those to press in them.
      // Dialogs say here what went wrong.
      className="z-50! font-text! [--width:28rem]! [:root:has([data-slot=dialog-overlay])_&]:z-60!"
      toastOptions={{ unstyled: true, classNames }}
      {...props}
    />
  )
}
