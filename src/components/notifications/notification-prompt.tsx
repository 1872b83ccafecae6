import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import { AskBeforeSessionStartContext } from '@/services/notifications'
import { useNotificationPrompt } from './use-notification-prompt'

/** Around everything that can start a session. */
export function NotificationPromptProvider({ children }: { children: ReactNode }) {
  const { status, askBeforeSessionStart, allow, close } = useNotificationPrompt()
  return (
    <AskBeforeSessionStartContext value={askBeforeSessionStart}>
      {children}
      <NotificationPromptDialog
        isOpen={status !== 'closed'}
        isRequesting={status === 'requesting'}
        onAllow={() => void allow()}
        onClose={close}
      />
    </AskBeforeSessionStartContext>
  )
}

type NotificationPromptDialogProps = {
  isOpen: boolean
  /** The browser asks now. */
  isRequesting: boolean
  onAllow: () => void
  onClose: () => void
}

const NotificationPromptDialog = ({
  isOpen,
  isRequesting,
  onAllow,
  onClose,
}: NotificationPromptDialogProps) => (
  <Dialog.Root open={isOpen} onOpenChange={(open) => !open && onClose()}>
    <Dialog.Content isDismissible={!isRequesting}>
      <Dialog.Header>
        <Dialog.Title>{t('notificationPrompt.title')}</Dialog.Title>
        <Dialog.Description>{t('notificationPrompt.body')}</Dialog.Description>
      </Dialog.Header>
      <p className="text-sm text-base-foreground-muted">{t('notificationPrompt.startsAnyway')}</p>
      <Dialog.Footer>
        <Button variant="secondary" disabled={isRequesting} onClick={onClose}>
          {t('notificationPrompt.notNow')}
        </Button>
        <Button isLoading={isRequesting} onClick={onAllow}>
          {t('notificationPrompt.allow')}
        </Button>
      </Dialog.Footer>
    </Dialog.Content>
  </Dialog.Root>
)
