import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import {
  NotificationPopup,
  type NotificationDismissReason,
} from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'
import type { Card } from './card-content'
import { useCardContent } from './use-card-content'

interface SessionAlertPopupProps {
  card: Extract<Card, { kind: 'session' }>
  onDismiss: (reason: NotificationDismissReason) => void
}

/** What happened to the session. Faults stay until they were seen. */
export function SessionAlertPopup({ card, onDismiss }: SessionAlertPopupProps) {
  const { title, text, lingerMs } = useCardContent(card)
  return (
    <NotificationPopup.Root
      role="alert"
      autoDismissMs={lingerMs ?? undefined}
      onDismiss={onDismiss}
      swipeToDismiss
    >
      <NotificationPopup.Icon>
        <AppLogo />
      </NotificationPopup.Icon>
      <NotificationPopup.Content>
        <NotificationPopup.Title className="whitespace-normal">{title}</NotificationPopup.Title>
        <NotificationPopup.Subtitle className="whitespace-normal">{text}</NotificationPopup.Subtitle>
      </NotificationPopup.Content>
      <NotificationPopup.Actions>
        <NotificationPopup.Dismiss aria-label={t('common.close')} onClick={() => onDismiss('user')}>
          <Icons.X />
        </NotificationPopup.Dismiss>
      </NotificationPopup.Actions>
      <NotificationPopup.ProgressBar />
    </NotificationPopup.Root>
  )
}
