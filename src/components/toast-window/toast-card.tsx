import { Icons } from '@/components/kit/foundations/icons'
import { NOTIFICATION_AUTO_DISMISS_MS } from '@/components/kit/overlays/notification-popup'
import { ActionPopup } from '@/components/notifications/action-popup'
import { PreSessionReminderPopup } from '@/components/notifications/pre-session-reminder-popup'
import { SessionAlertPopup } from '@/components/notifications/session-alert-popup'
import { StartFailedPopup } from '@/components/notifications/start-failed-popup'
import { t } from '@/i18n'
import type { ToastPayload } from '@desktop/bridge-records'
import { MeetingDetectedPopup } from './meeting-detected-popup'
import { actOnCard, dismissCard, startScheduledVisit } from './shown-cards'

/** The kind decides what a card says. */
export function ToastCard({ card }: { card: ToastPayload }) {
  const onAct = () => actOnCard(card)
  const onDismiss = () => dismissCard(card, 'user')

  switch (card.kind) {
    case 'meeting-detected':
      return (
        <MeetingDetectedPopup
          app={card.app}
          scheduledVisits={card.scheduledVisits}
          onStart={onAct}
          onStartScheduled={(visitId) => startScheduledVisit(card, visitId)}
          onDismiss={(reason) => dismissCard(card, reason)}
        />
      )
    case 'pre-session':
      return <PreSessionReminderPopup {...card} onStart={onAct} onDismiss={onDismiss} />
    case 'session':
      return <SessionAlertPopup {...card} onDismiss={onDismiss} />
    case 'start-failed':
      return <StartFailedPopup name={card.event.name} onRetry={onAct} onDismiss={onDismiss} />
    case 'generic':
      return (
        <ActionPopup
          title={card.title}
          subtitle={card.body}
          action={{
            icon: <Icons.ArrowUpRight />,
            label: t('visits.transcriptReadyToast.open'),
            onChoose: onAct,
          }}
          autoDismissMs={NOTIFICATION_AUTO_DISMISS_MS}
          onDismiss={onDismiss}
        />
      )
  }
}
