import { useId, useState } from 'react'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import {
  NOTIFICATION_AUTO_DISMISS_MS,
  NotificationPopup,
  type NotificationDismissReason,
} from '@/components/kit/overlays/notification-popup'
import { t } from '@/i18n'
import { formatClockTime } from '@/utils/clock-time'
import type { StartableVisit } from '@desktop/bridge-records'

interface MeetingDetectedPopupProps {
  /** The name of the meeting's application. */
  app: string
  scheduledVisits: readonly StartableVisit[]
  onStart: () => void
  onStartScheduled: (visitId: number) => void
  onDismiss: (reason: NotificationDismissReason) => void
}

/** Offers a session for a meeting: a new one, or one of those that are due. It waits while one is being chosen. */
export function MeetingDetectedPopup({
  app,
  scheduledVisits,
  onStart,
  onStartScheduled,
  onDismiss,
}: MeetingDetectedPopupProps) {
  const [isChoosing, setIsChoosing] = useState(false)
  const panelId = useId()
  return (
    <NotificationPopup.Root
      role="alert"
      stacked
      autoDismissMs={isChoosing ? undefined : NOTIFICATION_AUTO_DISMISS_MS}
      swipeToDismiss={!isChoosing}
      onDismiss={onDismiss}
    >
      <NotificationPopup.Row>
        <NotificationPopup.Icon>
          <AppLogo />
        </NotificationPopup.Icon>
        <NotificationPopup.Content>
          <NotificationPopup.Title>{t('notch.meetingPrompt.detected')}</NotificationPopup.Title>
          <NotificationPopup.Subtitle>{app}</NotificationPopup.Subtitle>
        </NotificationPopup.Content>
        <NotificationPopup.Actions>
          <NotificationPopup.Action
            label={
              <span className="flex items-center gap-1.5">
                <Icons.Mic className="size-4" />
                {t('notch.meetingPrompt.startSession')}
              </span>
            }
            onClick={onStart}
          />
          {scheduledVisits.length > 0 && (
            <NotificationPopup.SplitToggle
              aria-label={t('notch.meetingPrompt.chooseScheduled')}
              aria-expanded={isChoosing}
              aria-controls={panelId}
              onClick={() => setIsChoosing(!isChoosing)}
            >
              <Icons.ChevronDown className="size-4" />
            </NotificationPopup.SplitToggle>
          )}
          <NotificationPopup.Dismiss aria-label={t('common.close')} onClick={() => onDismiss('user')}>
            <Icons.X />
          </NotificationPopup.Dismiss>
        </NotificationPopup.Actions>
      </NotificationPopup.Row>
      {isChoosing && (
        <NotificationPopup.Panel id={panelId}>
          {scheduledVisits.map(({ id, startDate, name }) => (
            <NotificationPopup.PanelItem
              key={id}
              className="ph-no-capture"
              meta={formatClockTime(new Date(startDate))}
              label={name || t('notch.meetingPrompt.untitledSession')}
              onClick={() => onStartScheduled(id)}
            />
          ))}
        </NotificationPopup.Panel>
      )}
      <NotificationPopup.ProgressBar />
    </NotificationPopup.Root>
  )
}
