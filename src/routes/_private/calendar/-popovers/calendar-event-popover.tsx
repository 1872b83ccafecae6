import { isSameDay } from 'date-fns'
import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { useSessionStart } from '@/components/start-session/session-start'
import { formatTimeRange } from '@/components/visit/time-range'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { formatShortDateTime } from '@/i18n/dates'
import {
  calendarEventToVisitDraft,
  googleCalendarEventLink,
  type CalendarEvent,
} from '@/services/google-calendar'
import { useOpenCalendarEventAsVisit } from '@/services/live-session'
import { isStartable } from '@/services/visits'
import { getEventTitle } from '../-grid/describe-member'
import { useCalendar } from './calendar-context'
import { CalendarGuestList } from './calendar-guest-list'
import { CalendarPopover } from './calendar-popover'
import { useLayer, type LayerButton } from './use-layer'

const CLOCK_TICK_MS = 10_000

type CalendarEventPopoverProps = {
  event: CalendarEvent
  /** Draws what opens it. */
  children: (button: LayerButton) => ReactNode
}

/** An event of Google Calendar: it can become a session, and be hidden from the week. */
export function CalendarEventPopover({ event, children }: CalendarEventPopoverProps) {
  const { button, layer } = useLayer()
  return (
    <>
      {children(button)}
      {layer && (
        <CalendarPopover layer={layer} label={getEventTitle(event)}>
          <EventDetails event={event} onClose={() => layer.onOpenChange(false)} />
        </CalendarPopover>
      )}
    </>
  )
}

type EventDetailsProps = { event: CalendarEvent; onClose: () => void }

const EventDetails = ({ event, onClose }: EventDetailsProps) => (
  <div className="grid gap-3">
    <EventFacts event={event} />
    {event.attendees.length > 0 && <CalendarGuestList attendees={event.attendees} />}
    {event.meetUrl && (
      <Button variant="secondary" size="sm" PrefixIcon={<Icons.Video />} asChild>
        <a href={event.meetUrl} target="_blank" rel="noopener noreferrer">
          {t('visits.calendar.event.joinMeet')}
        </a>
      </Button>
    )}
    <p className="text-xs text-base-foreground-placeholder">{t('visits.calendar.event.disclaimer')}</p>
    <EventActions event={event} onClose={onClose} />
  </div>
)

const formatPeriod = ({ startAt, endAt }: CalendarEvent) =>
  isSameDay(startAt, endAt)
    ? formatTimeRange(startAt, endAt)
    : `${formatShortDateTime(startAt)} – ${formatShortDateTime(endAt)}`

const EventFacts = ({ event }: { event: CalendarEvent }) => (
  <div className="grid gap-2">
    <h3 className="text-base font-semibold wrap-anywhere">{getEventTitle(event)}</h3>
    <p className="text-base-foreground-muted">
      {event.isAllDay ? t('visits.calendar.event.allDay') : formatPeriod(event)}
    </p>
    <p className="flex items-center gap-1.5 text-base-foreground-muted">
      <Icons.GoogleCalendarLogoIcon className="shrink-0" />
      <span className="min-w-0 break-words">{event.calendarName}</span>
    </p>
  </div>
)

function EventActions({ event, onClose }: EventDetailsProps) {
  const { accountEmail, dismissEvent } = useCalendar()
  const { startSession, isStarting, isStartingThis } = useSessionStart()
  const { open } = useOpenCalendarEventAsVisit()
  const now = useNow(CLOCK_TICK_MS)
  const isDue = isStartable(calendarEventToVisitDraft(event, now).startDate, now)
  const openAsVisit = () => void open(calendarEventToVisitDraft(event, new Date()))
  const start = () => void startSession?.({ event: calendarEventToVisitDraft(event, new Date()) })
  return (
    <div className="grid gap-1">
      {startSession && isDue && (
        <Button
          variant="secondary"
          size="sm"
          PrefixIcon={<Icons.StickyNote />}
          disabled={isStarting}
          onClick={openAsVisit}
        >
          {t('visits.prepNotes.action')}
        </Button>
      )}
      {startSession && (
        <Button
          size="sm"
          disabled={isStarting}
          isLoading={isStartingThis}
          onClick={isDue ? start : openAsVisit}
        >
          {t(isDue ? 'visits.startVisit' : 'visits.actions.openSession')}
        </Button>
      )}
      <Button
        variant="tertiary"
        size="sm"
        PrefixIcon={<Icons.EyeOff />}
        onClick={() => {
          onClose()
          dismissEvent(event)
        }}
      >
        {t('visits.calendar.event.hide')}
      </Button>
      <Button variant="tertiary" size="sm" PrefixIcon={<Icons.ArrowUpRight />} asChild>
        <a href={googleCalendarEventLink(event, accountEmail)} target="_blank" rel="noopener noreferrer">
          {t('visits.calendar.event.openInGoogle')}
        </a>
      </Button>
    </div>
  )
}
