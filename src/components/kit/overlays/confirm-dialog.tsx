import { useState, type ReactNode } from 'react'
import { Button } from '../actions/button'
import { Dialog } from './dialog'

type ConfirmDialogProps = {
  title: ReactNode
  body: ReactNode
  /** Extra content under the body, for example a form field. */
  children?: ReactNode
  /** The button that leaves things as they are. */
  keepLabel: ReactNode
  confirmLabel: ReactNode
  /** Call `close` once the action has succeeded: a failure leaves the dialog open. */
  onConfirm: (close: () => void) => void
  isDanger?: boolean
  isConfirmDisabled?: boolean
  /** The confirmed action is running: the dialog cannot be left. */
  isPending?: boolean
  trigger?: ReactNode
  open?: boolean
  onOpenChange?: (isOpen: boolean) => void
}

export function ConfirmDialog({
  title,
  body,
  children,
  keepLabel,
  confirmLabel,
  onConfirm,
  isDanger = false,
  isConfirmDisabled = false,
  isPending = false,
  trigger,
  open,
  onOpenChange,
}: ConfirmDialogProps) {
  const [isOpenInside, setOpenInside] = useState(false)
  const changeOpen = onOpenChange ?? setOpenInside

  return (
    <Dialog.Root open={open ?? isOpenInside} onOpenChange={changeOpen}>
      {trigger && <Dialog.Trigger asChild>{trigger}</Dialog.Trigger>}
      <Dialog.Content isDismissible={!isPending}>
        <Dialog.Header>
          <Dialog.Title>{title}</Dialog.Title>
          <Dialog.Description>{body}</Dialog.Description>
        </Dialog.Header>
        {children}
        <Dialog.Footer>
          <Dialog.Close asChild>
            <Button variant="secondary" disabled={isPending}>
              {keepLabel}
            </Button>
          </Dialog.Close>
          <Button
            variant={isDanger ? 'danger' : undefined}
            isLoading={isPending}
            disabled={isConfirmDisabled}
            onClick={() => onConfirm(() => changeOpen(false))}
          >
            {confirmLabel}
          </Button>
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}
