import { useId, useState } from 'react'
import { AppLogo } from '@/components/kit/foundations/app-logo'
import { Icons } from '@/components/kit/foundations/icons'
import {
  NotificationPopup,
  type NotificationDismissReason,
} from '@/components/kit/overlays/notification-popup'
import type { Card } from '@/components/notifications/card-content'
import { useCardContent } from '@/components/notifications/use-card-content'
import { t } from '@/i18n'
import { formatClockTime } from '@/utils/times/clock-time'

interface MeetingDetectedPopupProps {
  card: Extract<Card, { kind: 'meeting-detected' }>
  onStart: () => void
  onStartScheduled: (visitId: number) => void
  onDismiss: (reason: NotificationDismissReason) => void
}

/** Offers a session for a meeting: a new one, or one of those that are due. It waits while one is being chosen. */
export function MeetingDetectedPopup({
  card,
  onStart,
  onStartScheduled,
  onDismiss,
}: MeetingDetectedPopupProps) {
  const { title, text, action, lingerMs } = useCardContent(card)
  const [isChoosing, setIsChoosing] = useState(false)
  const panelId = useId()
  return (
    <NotificationPopup.Root
      role="alert"
      stacked
      autoDismissMs={isChoosing ? undefined : (lingerMs ?? undefined)}
      swipeToDismiss={!isChoosing}
      onDismiss={onDismiss}
    >
      <NotificationPopup.Row>
        <NotificationPopup.Icon>
          <AppLogo />
        </NotificationPopup.Icon>
        <NotificationPopup.Content>
          <NotificationPopup.Title>{title}</NotificationPopup.Title>
          <NotificationPopup.Subtitle>{text}</NotificationPopup.Subtitle>
        </NotificationPopup.Content>
        <NotificationPopup.Actions>
          <NotificationPopup.Action
            label={
              <span className="flex items-center gap-1.5">
                <Icons.Mic className="size-4" />
                {action?.label}
              </span>
            }
            onClick={onStart}
          />
          {card.scheduledVisits.length > 0 && (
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
          {card.scheduledVisits.map(({ id, startDate, name }) => (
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
