import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { NOTIFICATION_AUTO_DISMISS_MS } from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'
import { buildReminderPopupText } from '@/services/notifications'
import { ActionPopup } from './action-popup'

interface PreSessionReminderPopupProps {
  name: string | null
  startDate: string
  meetUrl: string | null
  onStart: () => unknown
  onDismiss: () => void
}

export function PreSessionReminderPopup({
  name,
  startDate,
  meetUrl,
  onStart,
  onDismiss,
}: PreSessionReminderPopupProps) {
  const [text] = useState(() => buildReminderPopupText(t, { name, startDate }, new Date()))
  return (
    <ActionPopup
      {...text}
      action={
        meetUrl
          ? { icon: <Icons.Video />, label: t('reminders.popup.joinAndStart'), onChoose: onStart }
          : { icon: <Icons.Mic />, label: t('reminders.popup.startSession'), onChoose: onStart }
      }
      autoDismissMs={NOTIFICATION_AUTO_DISMISS_MS}
      onDismiss={onDismiss}
    />
  )
}
