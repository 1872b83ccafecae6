import type { ReactElement } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { useSessionStart } from '@/components/start-session/session-start'
import {
  EXTENSION_SESSION_REQUEST,
  requestExtensionSession,
  setInstantSessionRequest,
} from '@/services/browser-extension'
import { keepRecordingAfterCall } from '@/services/live-session'
import {
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  notificationKey,
  toReminderStartRequest,
  type InAppNotification,
} from '@/services/notifications'
import { VISIT_TYPE, visitQueries } from '@/services/visits'
import type { PreSessionReminder } from '@desktop/bridge-records'
import {
  ExtensionCallPopup,
  ExtensionInstantSessionPopup,
  PreSessionReminderPopup,
  StartFailedPopup,
} from './card-popups'
import { SessionAlertPopup } from './session-alert-popup'

/** The kind decides what a card's button does. */
export function NotificationCard({ notification: card }: { notification: InAppNotification }): ReactElement {
  const { startSession } = useSessionStart()
  const onDismiss = () => dismissInAppNotification(notificationKey(card))

  switch (card.kind) {
    case 'session':
      return <SessionAlertPopup card={card} onDismiss={onDismiss} />
    case 'pre-session':
      return (
        <PreSessionReminderPopup
          card={card}
          onAct={() => startSession?.(toStartRequest(card))}
          onDismiss={onDismiss}
        />
      )
    case 'start-failed':
      return (
        <StartFailedPopup
          card={card}
          onAct={() => startSession?.({ event: card.event, notifyOnFailure: true })}
          onDismiss={onDismiss}
        />
      )
    case 'browser-extension-call': {
      const onAct = () =>
        card.phase === EXTENSION_CALL_PHASE.ENDED
          ? requestExtensionSession(EXTENSION_SESSION_REQUEST.END)
          : startSession?.({ newVisitOfType: VISIT_TYPE.Telehealth })
      return (
        <ExtensionCallPopup
          card={card}
          onAct={onAct}
          onKeepRecording={keepRecordingAfterCall}
          onDismiss={onDismiss}
        />
      )
    }
    case 'browser-extension-instant-session': {
      const { visitType } = card
      const onAct = () => setInstantSessionRequest({ requestId: null, visitType })
      return <ExtensionInstantSessionPopup card={card} onAct={onAct} onDismiss={onDismiss} />
    }
  }
}

function toStartRequest(reminder: PreSessionReminder) {
  const occasion = toReminderStartRequest(reminder)
  if ('event' in occasion) return { ...occasion, joinsMeeting: true }
  const { visitId } = occasion
  const listed = queryClient
    .getQueryData(visitQueries.upcomingAppointments.queryKey)
    ?.appointments.find((appointment) => appointment.source === 'visit' && appointment.visit.id === visitId)
  return { visitId, visitType: listed?.source === 'visit' ? listed.visit.visitType : null }
}
