import type { ReactNode } from 'react'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import { NotificationPopup } from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'

interface ActionPopupProps {
  title: string
  subtitle: string
  action: { icon: ReactNode; label: string; onChoose: () => void }
  closeLabel?: string
  autoDismissMs?: number
  onDismiss: () => void
}

/** A card that asks for one thing. It goes once that is chosen. */
export const ActionPopup = ({
  title,
  subtitle,
  action,
  closeLabel = t('common.close'),
  autoDismissMs,
  onDismiss,
}: ActionPopupProps) => (
  <NotificationPopup.Root role="alert" autoDismissMs={autoDismissMs} onDismiss={onDismiss} swipeToDismiss>
    <NotificationPopup.Icon>
      <AppLogo />
    </NotificationPopup.Icon>
    <NotificationPopup.Content>
      <NotificationPopup.Title>{title}</NotificationPopup.Title>
      <NotificationPopup.Subtitle className="ph-no-capture" title={subtitle}>
        {subtitle}
      </NotificationPopup.Subtitle>
    </NotificationPopup.Content>
    <NotificationPopup.Actions>
      <NotificationPopup.Action
        label={
          <span className="flex items-center gap-1.5 [&_svg]:size-4">
            {action.icon}
            {action.label}
          </span>
        }
        onClick={() => {
          action.onChoose()
          onDismiss()
        }}
      />
      <NotificationPopup.Dismiss aria-label={closeLabel} onClick={onDismiss}>
        <Icons.X />
      </NotificationPopup.Dismiss>
    </NotificationPopup.Actions>
    <NotificationPopup.ProgressBar />
  </NotificationPopup.Root>
)
