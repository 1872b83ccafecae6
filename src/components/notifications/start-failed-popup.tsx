import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { ActionPopup } from './action-popup'

interface StartFailedPopupProps {
  name: string | null
  declined?: boolean
  onRetry: () => unknown
  onDismiss: () => void
}

/** Stays until it was seen: the clinician may sit in the meeting and believe that it is recorded. */
export const StartFailedPopup = ({ name, declined = false, onRetry, onDismiss }: StartFailedPopupProps) => (
  <ActionPopup
    title={t(declined ? 'reminders.startFailed.declinedTitle' : 'reminders.startFailed.title')}
    subtitle={name || t('reminders.popup.untitled')}
    action={{ icon: <Icons.Mic />, label: t('reminders.startFailed.retry'), onChoose: onRetry }}
    onDismiss={onDismiss}
  />
)
