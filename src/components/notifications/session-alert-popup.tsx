import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import {
  NotificationPopup,
  type NotificationDismissReason,
} from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'
import { SESSION_ALERT_TIMEOUTS_MS, type SessionAlertType } from '@/services/notifications'

interface SessionAlertPopupProps {
  notificationType: SessionAlertType
  title: string
  body: string
  onDismiss: (reason: NotificationDismissReason) => void
}

/** What happened to the session. Faults stay until they were seen. */
export const SessionAlertPopup = ({ notificationType, title, body, onDismiss }: SessionAlertPopupProps) => (
  <NotificationPopup.Root
    role="alert"
    autoDismissMs={SESSION_ALERT_TIMEOUTS_MS[notificationType]}
    onDismiss={onDismiss}
    swipeToDismiss
  >
    <NotificationPopup.Icon>
      <AppLogo />
    </NotificationPopup.Icon>
    <NotificationPopup.Content>
      <NotificationPopup.Title className="whitespace-normal">{title}</NotificationPopup.Title>
      <NotificationPopup.Subtitle className="whitespace-normal">{body}</NotificationPopup.Subtitle>
    </NotificationPopup.Content>
    <NotificationPopup.Actions>
      <NotificationPopup.Dismiss aria-label={t('common.close')} onClick={() => onDismiss('user')}>
        <Icons.X />
      </NotificationPopup.Dismiss>
    </NotificationPopup.Actions>
    <NotificationPopup.ProgressBar />
  </NotificationPopup.Root>
)
