import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { CenteredDialogHeader } from '@/components/kit/overlays/centered-dialog-header'
import { Dialog } from '@/components/kit/overlays/dialog'
import type { Icon } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useFocusAfterDialog } from '../../-session/interruption-focus'

type InterruptionAlertDialogProps = {
  icon: Icon
  title: string
  description: string
  /** What brings the recording back. */
  action?: ReactNode
  children?: ReactNode
  /** The action runs: wait for it. */
  isBusy?: boolean
  onAcknowledge: () => void
}

/** Open for as long as it is mounted: a recording that stopped must not go unnoticed. */
export function InterruptionAlertDialog({
  icon: AlertIcon,
  title,
  description,
  action,
  children,
  isBusy = false,
  onAcknowledge,
}: InterruptionAlertDialogProps) {
  const moveFocus = useFocusAfterDialog()
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && onAcknowledge()}>
      <Dialog.Content
        role="alertdialog"
        isDismissible={!isBusy}
        initialFocus="content"
        onCloseAutoFocus={moveFocus}
      >
        <CenteredDialogHeader
          title={title}
          description={description}
          icon={
            <span className="relative grid size-14 place-items-center text-danger-foreground-subtle">
              <span
                aria-hidden
                className="absolute inset-0 rounded-full bg-danger-background-subtle motion-safe:animate-pulse"
              />
              <AlertIcon className="relative size-6" />
            </span>
          }
        />
        {children}
        <Dialog.Footer className="sm:justify-center">
          <Button size="sm" variant="secondary" disabled={isBusy} onClick={onAcknowledge}>
            {t('visits.interruption.acknowledge')}
          </Button>
          {action}
        </Dialog.Footer>
      </Dialog.Content>
    </Dialog.Root>
  )
}
