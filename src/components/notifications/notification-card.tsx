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
  type InAppNotification,
  type PreSessionReminder,
} from '@/services/notifications'
import { VISIT_TYPE, visitQueries } from '@/services/visits'
import { ExtensionCallPopup, ExtensionInstantSessionPopup } from './extension-popups'
import { PreSessionReminderPopup } from './pre-session-reminder-popup'
import { SessionAlertPopup } from './session-alert-popup'
import { StartFailedPopup } from './start-failed-popup'

/** The kind decides what a card says and does. */
export function NotificationCard({ notification }: { notification: InAppNotification }) {
  const { startSession } = useSessionStart()
  const onDismiss = () => dismissInAppNotification(notificationKey(notification))

  switch (notification.kind) {
    case 'session-alert': {
      const { type, title, body } = notification
      return <SessionAlertPopup notificationType={type} title={title} body={body} onDismiss={onDismiss} />
    }
    case 'pre-session': {
      const { name, startDate } = notification.source === 'visit' ? notification : notification.event
      return (
        <PreSessionReminderPopup
          name={name}
          startDate={startDate}
          meetUrl={notification.source === 'visit' ? null : notification.event.meetUrl}
          onStart={() => startSession(toStartRequest(notification))}
          onDismiss={onDismiss}
        />
      )
    }
    case 'start-failed': {
      const { event, declined } = notification
      return (
        <StartFailedPopup
          name={event.name}
          declined={declined}
          onRetry={() => startSession({ event, notifyOnFailure: true })}
          onDismiss={onDismiss}
        />
      )
    }
    case 'browser-extension-call': {
      const { phase } = notification
      const onChoose = () =>
        phase === EXTENSION_CALL_PHASE.ENDED
          ? requestExtensionSession(EXTENSION_SESSION_REQUEST.END)
          : startSession({ newVisitOfType: VISIT_TYPE.Telehealth })
      return (
        <ExtensionCallPopup
          phase={phase}
          onChoose={onChoose}
          onKeepRecording={keepRecordingAfterCall}
          onDismiss={onDismiss}
        />
      )
    }
    case 'browser-extension-instant-session': {
      const { visitType } = notification
      return (
        <ExtensionInstantSessionPopup
          visitType={visitType}
          onStart={() => setInstantSessionRequest({ requestId: null, visitType })}
          onDismiss={onDismiss}
        />
      )
    }
  }
}

function toStartRequest(reminder: PreSessionReminder) {
  if (reminder.source === 'calendar') return { event: reminder.event, joinsMeeting: true }
  const { visitId } = reminder
  const listed = queryClient
    .getQueryData(visitQueries.upcomingAppointments.queryKey)
    ?.appointments.find((appointment) => appointment.source === 'visit' && appointment.visit.id === visitId)
  const visitType = listed?.source === 'visit' ? listed.visit.visitType : null
  return { visit: { id: visitId, visitType } }
}
