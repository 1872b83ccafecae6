import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { useSessionStart } from '@/components/start-session/session-start'
import { useCalendarEventActions } from '@/components/start-session/use-calendar-event-actions'
import { t } from '@/i18n'
import type { HomeAppointment } from '@/services/appointments'
import type { CalendarEvent } from '@/services/google-calendar'
import { isStartable, visitActionOf, type Visit } from '@/services/visits'
import { sessionLink } from './session-link'

export const NextSessionActions = ({ appointment, now }: { appointment: HomeAppointment; now: Date }) => (
  <div className="ml-auto flex flex-wrap justify-end gap-2">
    {appointment.kind === 'visit' ? (
      <VisitActions visit={appointment.visit} now={now} />
    ) : (
      <EventActions event={appointment.event} now={now} />
    )}
  </div>
)

function VisitActions({ visit, now }: { visit: Visit; now: Date }) {
  const { startSession, isStarting, isStartingThis } = useSessionStart()
  return (
    <>
      <Button variant="secondary" size="sm" PrefixIcon={<Icons.StickyNote />} asChild>
        <Link {...sessionLink(visit)}>{t('visits.prepNotes.action')}</Link>
      </Button>
      {startSession && visitActionOf(visit, true, now) === 'start' ? (
        <Button
          size="sm"
          disabled={isStarting}
          isLoading={isStartingThis}
          onClick={() => void startSession({ visitId: visit.id, visitType: visit.visitType })}
        >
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

function EventActions({ event, now }: { event: CalendarEvent; now: Date }) {
  const { open, start, isStarting, isStartingThis } = useCalendarEventActions()
  if (!start) return null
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
      <Button
        size="sm"
        disabled={isStarting}
        isLoading={isStartingThis}
        onClick={() => void start(event, now)}
      >
        {t(isStartable(event.startAt, now) ? 'visits.startVisit' : 'visits.actions.openSession')}
      </Button>
    </>
  )
}
