import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { BetweenSessions } from '@/components/live-session/between-sessions'
import { t } from '@/i18n'
import { useSessionStartPending } from '@/services/live-session'
import { AskBeforeSessionStartContext } from '@/services/notifications'
import { useNotificationPrompt } from './use-notification-prompt'

/** Around everything that can start a session. */
export function NotificationPromptProvider({ children }: { children: ReactNode }) {
  const { status, isAfterSession, askBeforeSessionStart, allow, close } = useNotificationPrompt()
  const isNextStarting = useSessionStartPending()
  const question = (
    <NotificationPromptDialog
      isOpen={status !== 'closed'}
      isRequesting={status === 'requesting'}
      isAfterSession={isAfterSession}
      onAllow={() => void allow()}
      onClose={close}
    />
  )
  return (
    <AskBeforeSessionStartContext value={askBeforeSessionStart}>
      {children}
      {isAfterSession ? !isNextStarting && <BetweenSessions>{question}</BetweenSessions> : question}
    </AskBeforeSessionStartContext>
  )
}

type NotificationPromptDialogProps = {
  isOpen: boolean
  /** The browser asks now. */
  isRequesting: boolean
  isAfterSession: boolean
  onAllow: () => void
  onClose: () => void
}

const NotificationPromptDialog = ({
  isOpen,
  isRequesting,
  isAfterSession,
  onAllow,
  onClose,
}: NotificationPromptDialogProps) => (
  <Dialog.Root open={isOpen} onOpenChange={(open) => !open && onClose()}>
    <Dialog.Content isDismissible={!isRequesting}>
      <Dialog.Header>
        <Dialog.Title>{t('notificationPrompt.title')}</Dialog.Title>
        <Dialog.Description>{t('notificationPrompt.body')}</Dialog.Description>
      </Dialog.Header>
      {!isAfterSession && (
        <p className="text-sm text-base-foreground-muted">{t('notificationPrompt.startsAnyway')}</p>
      )}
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
