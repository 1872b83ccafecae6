import { Link } from '@tanstack/react-router'
import { format, isSameDay } from 'date-fns'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { APPOINTMENT_SOURCE, CalendarSourceBar } from '@/components/schedule/calendar-source'
import { useSessionStart } from '@/components/start-session/session-start'
import { useCalendarEventActions } from '@/components/start-session/use-calendar-event-actions'
import { formatTimeRange } from '@/components/visit/time-range'
import { DATE_LOCALE, t } from '@/i18n'
import { getAppointmentEnd, getAppointmentStart, type HomeAppointment } from '@/services/appointments'
import type { CalendarEvent, GuestProfile } from '@/services/google-calendar'
import { isStartable, visitActionOf, type Visit } from '@/services/visits'
import { AppointmentGuests } from './appointment-guests'
import { getAppointmentTitle } from './appointment-title'
import { sessionLink } from './session-link'

function formatRowTimeHint(appointment: HomeAppointment, now: Date) {
  const start = getAppointmentStart(appointment)
  const range = formatTimeRange(start, getAppointmentEnd(appointment))
  return isSameDay(start, now) ? range : `${format(start, 'EEE', { locale: DATE_LOCALE })} · ${range}`
}

type UpcomingRowProps = {
  appointment: HomeAppointment
  profiles: ReadonlyMap<string, GuestProfile>
  now: Date
}

export function UpcomingRow({ appointment, profiles, now }: UpcomingRowProps) {
  const title = getAppointmentTitle(appointment)
  const isVisit = appointment.kind === 'visit'
  return (
    <li className="relative flex items-center gap-3 rounded-md py-2 pr-2 pl-4 hover:bg-base-background-hover">
      <CalendarSourceBar source={isVisit ? APPOINTMENT_SOURCE.HALVEND : APPOINTMENT_SOURCE.GOOGLE} />
      <div className="min-w-0 grow">
        <p className="ph-no-capture truncate text-sm font-semibold" title={title}>
          {title}
        </p>
        <p className="text-xs text-base-foreground-muted">{formatRowTimeHint(appointment, now)}</p>
      </div>
      <AppointmentGuests appointment={appointment} profiles={profiles} />
      {isVisit ? (
        <VisitAction visit={appointment.visit} title={title} now={now} />
      ) : (
        <EventAction event={appointment.event} title={title} now={now} />
      )}
    </li>
  )
}

const iconOf = (isStarting: boolean) =>
  isStarting ? <Icons.LoaderCircle className="animate-spin" /> : <Icons.ArrowRight />

type ActionProps = { title: string; now: Date }

function VisitAction({ visit, title, now }: ActionProps & { visit: Visit }) {
  const { startSession, isStarting, isStartingThis } = useSessionStart()
  if (!startSession || visitActionOf(visit, true, now) !== 'start') {
    return (
      <IconButton
        asChild
        size="sm"
        icon={<Icons.ArrowRight />}
        aria-label={t('home.upcoming.openItem', { title })}
      >
        <Link {...sessionLink(visit)} />
      </IconButton>
    )
  }
  return (
    <IconButton
      size="sm"
      icon={iconOf(isStartingThis)}
      aria-label={t('home.upcoming.startItem', { title })}
      disabled={isStarting}
      onClick={() => void startSession({ visitId: visit.id, visitType: visit.visitType })}
    />
  )
}

function EventAction({ event, title, now }: ActionProps & { event: CalendarEvent }) {
  const { start, isStarting, isStartingThis } = useCalendarEventActions()
  if (!start) return null
  const label = !isStartable(event.startAt, now) ? 'openItem' : event.meetUrl ? 'joinItem' : 'startItem'
  return (
    <IconButton
      size="sm"
      icon={iconOf(isStartingThis)}
      aria-label={t(`home.upcoming.${label}`, { title })}
      disabled={isStarting}
      onClick={() => void start(event, now)}
    />
  )
}
