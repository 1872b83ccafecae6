import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { useSessionStart } from '@/components/start-session/session-start'
import { useCalendarEventActions } from '@/components/start-session/use-calendar-event-actions'
import { t } from '@/i18n'
import {
  getAppointmentStart,
  isAppointmentActive,
  isAppointmentLive,
  isStartable,
  type HomeAppointment,
} from '@/services/appointments'
import type { CalendarEvent } from '@/services/google-calendar'
import type { Visit } from '@/services/visits'
import { sessionLink } from './session-link'

export function NextSessionActions({ appointment, now }: { appointment: HomeAppointment; now: Date }) {
  const isDue = isAppointmentLive(appointment) || isStartable(getAppointmentStart(appointment), now)
  return (
    <div className="ml-auto flex flex-wrap justify-end gap-2">
      {appointment.kind === 'visit' ? (
        <VisitActions visit={appointment.visit} isStartable={isDue && !isAppointmentActive(appointment)} />
      ) : (
        <EventActions event={appointment.event} isDue={isDue} now={now} />
      )}
    </div>
  )
}

function VisitActions({ visit, isStartable: canStart }: { visit: Visit; isStartable: boolean }) {
  const { startSession, isStarting } = useSessionStart()
  return (
    <>
      <Button variant="secondary" size="sm" PrefixIcon={<Icons.StickyNote />} asChild>
        <Link {...sessionLink(visit)}>{t('visits.prepNotes.action')}</Link>
      </Button>
      {canStart ? (
        <Button size="sm" disabled={isStarting} onClick={() => void startSession({ visit })}>
          {t('visits.startVisit')}
        </Button>
      ) : (
        <Button size="sm" asChild>
          <Link {...sessionLink(visit)}>{t('visits.actions.openSession')}</Link>
        </Button>
      )}
    </>
  )
}

function EventActions({ event, isDue, now }: { event: CalendarEvent; isDue: boolean; now: Date }) {
  const { open, start, isStarting } = useCalendarEventActions()
  return (
    <>
      <Button
        variant="secondary"
        size="sm"
        PrefixIcon={<Icons.StickyNote />}
        disabled={isStarting}
        onClick={() => void open(event)}
      >
        {t('visits.prepNotes.action')}
      </Button>
      <Button size="sm" disabled={isStarting} onClick={() => void start(event, now)}>
        {t(isDue ? 'visits.startVisit' : 'visits.actions.openSession')}
      </Button>
    </>
  )
}
