/*
 * Asks for confirmation before an account is disconnected, with its texts and its open state given
 * by the parent. Confirming only calls `onConfirm`, so closing afterwards is up to the parent.
 * While the disconnecting runs, the dialog cannot be dismissed and the keep button is disabled.
 */
import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'

type DisconnectDialogProps = {
  title: string
  /**
   * Without it no description is drawn, and `aria-describedby` is passed as undefined so that it
   * does not point to a missing element.
   */
  description?: string
  /**
   * The title serves as a React key, so it must differ from the one in `goes`.
   */
  stays: { title: string; body: string }
  goes: { title: string; body: string }
  keepLabel: string
  confirmLabel: string
  isDisconnecting: boolean
  open: boolean
  onOpenChange: (isOpen: boolean) => void
  onConfirm: () => void
  /**
   * May be left out, since the parent can open the dialog through `open` alone.
   */
  trigger?: ReactNode
}

/** What stays and what goes when an account is disconnected. */
export const DisconnectDialog = ({
  title,
  description,
  stays,
  goes,
  keepLabel,
  confirmLabel,
  isDisconnecting,
  open,
  onOpenChange,
  onConfirm,
  trigger,
}: DisconnectDialogProps) => (
  <Dialog.Root open={open} onOpenChange={onOpenChange}>
    {trigger && <Dialog.Trigger asChild>{trigger}</Dialog.Trigger>}
    <Dialog.Content
      size="medium"
      isDismissible={!isDisconnecting}
      {...(!description && { 'aria-describedby': undefined })}
    >
      <Dialog.Header>
        <Dialog.Title>{title}</Dialog.Title>
        {description && <Dialog.Description>{description}</Dialog.Description>}
      </Dialog.Header>
      <div className="grid gap-4 text-sm sm:grid-cols-2">
        {[stays, goes].map((part) => (
          <section key={part.title} className="grid content-start gap-1">
            <h3 className="font-semibold">{part.title}</h3>
            <p className="text-base-foreground-muted">{part.body}</p>
          </section>
        ))}
      </div>
      <Dialog.Footer>
        <Dialog.Close asChild>
          <Button variant="secondary" disabled={isDisconnecting}>
            {keepLabel}
          </Button>
        </Dialog.Close>
        <Button variant="danger" isLoading={isDisconnecting} onClick={onConfirm}>
          {confirmLabel}
        </Button>
      </Dialog.Footer>
    </Dialog.Content>
  </Dialog.Root>
)
