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
  <NotificationPopup.Root
    role="alert"
    className="@max-sm:flex-wrap"
    autoDismissMs={autoDismissMs}
    onDismiss={onDismiss}
    swipeToDismiss
  >
    <NotificationPopup.Icon>
      <AppLogo />
    </NotificationPopup.Icon>
    <NotificationPopup.Content>
      <NotificationPopup.Title className="whitespace-normal">{title}</NotificationPopup.Title>
      <NotificationPopup.Subtitle className="ph-no-capture line-clamp-3 whitespace-normal">
        {subtitle}
      </NotificationPopup.Subtitle>
    </NotificationPopup.Content>
    <NotificationPopup.Action
      className="@max-sm:order-last @max-sm:w-full"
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
    <NotificationPopup.ProgressBar />
  </NotificationPopup.Root>
)
