import type { ReactElement } from 'react'
import {
  PreSessionReminderPopup,
  StartFailedPopup,
  TranscriptReadyPopup,
} from '@/components/notifications/card-popups'
import { SessionAlertPopup } from '@/components/notifications/session-alert-popup'
import type { ToastPayload } from '@desktop/bridge-records'
import { MeetingDetectedPopup } from './meeting-detected-popup'
import { actOnCard, dismissCard, startScheduledVisit } from './shown-cards'

export function ToastCard({ card }: { card: ToastPayload }): ReactElement {
  const onAct = () => actOnCard(card)
  const onDismiss = () => dismissCard(card, 'user')

  switch (card.kind) {
    case 'meeting-detected':
      return (
        <MeetingDetectedPopup
          card={card}
          onStart={onAct}
          onStartScheduled={(visitId) => startScheduledVisit(card, visitId)}
          onDismiss={(reason) => dismissCard(card, reason)}
        />
      )
    case 'pre-session':
      return <PreSessionReminderPopup card={card} onAct={onAct} onDismiss={onDismiss} />
    case 'session':
      return <SessionAlertPopup card={card} onDismiss={onDismiss} />
    case 'start-failed':
      return <StartFailedPopup card={card} onAct={onAct} onDismiss={onDismiss} />
    case 'generic':
      return <TranscriptReadyPopup card={card} onAct={onAct} onDismiss={onDismiss} />
  }
}
