import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { formatTimeRange } from '@/components/visit/time-range'
import { t } from '@/i18n'
import { isOverVisitStatus, useCalendarEventSuggestion, type VisitDetail } from '@/services/visits'
import { SuggestionCard } from './suggestion-card'
import { eventTitle, useCalendarEventAnswers, type EventCandidate } from './use-calendar-event-answers'

type SuggestedVisit = Pick<VisitDetail, 'id' | 'status' | 'isLinkedToCalendarEvent'>

/** The calendar event that a finished visit may have been. */
export function CalendarEventSuggestionPanel({ visit }: { visit: SuggestedVisit }) {
  const isOpen = isOverVisitStatus(visit.status) && !visit.isLinkedToCalendarEvent
  const { data, isStale, isFetching } = useCalendarEventSuggestion(visit.id, { enabled: isOpen })
  const answering = useCalendarEventAnswers(visit.id)
  // Once the session has got its patient, the event may be the next one's.
  const answers = { ...answering, isBusy: answering.isBusy || (isStale && isFetching) }
  const candidates = data?.candidates ?? []
  const [first] = candidates
  if (!isOpen || !first) return null
  return candidates.length === 1 ? (
    <OneEvent event={first} answers={answers} />
  ) : (
    <SeveralEvents events={candidates} answers={answers} />
  )
}

type Answers = { answers: ReturnType<typeof useCalendarEventAnswers> }

const shared = {
  icon: <Icons.GoogleCalendarLogoIcon className="size-4" />,
  description: t('visitDetail.calendarEventSuggestion.description'),
}

const OneEvent = ({ event, answers }: Answers & { event: EventCandidate }) => (
  <SuggestionCard
    {...shared}
    title={t('visitDetail.calendarEventSuggestion.single.title')}
    actions={
      <>
        <Button
          size="sm"
          isLoading={answers.isLinking}
          disabled={answers.isBusy}
          onClick={() => void answers.link(event)}
        >
          {t('visitDetail.calendarEventSuggestion.single.accept')}
        </Button>
        <Button size="sm" variant="tertiary" disabled={answers.isBusy} onClick={answers.dismiss}>
          {t('visitDetail.calendarEventSuggestion.single.reject')}
        </Button>
      </>
    }
  >
    <EventText event={event} />
  </SuggestionCard>
)

const SeveralEvents = ({ events, answers }: Answers & { events: readonly EventCandidate[] }) => (
  <SuggestionCard
    {...shared}
    title={t('visitDetail.calendarEventSuggestion.multiple.title')}
    actions={
      <Button size="sm" variant="tertiary" disabled={answers.isBusy} onClick={answers.dismiss}>
        {t('visitDetail.calendarEventSuggestion.multiple.dismiss')}
      </Button>
    }
  >
    <ul className="grid gap-2">
      {events.map((event) => (
        <li key={`${event.externalCalendarId} ${event.externalEventId}`} className="flex items-center gap-2">
          <EventText event={event} />
          <IconButton
            size="sm"
            variant="secondary"
            icon={<Icons.Check />}
            aria-label={t('visitDetail.calendarEventSuggestion.linkTo', { title: eventTitle(event) })}
            disabled={answers.isBusy}
            onClick={() => void answers.link(event)}
          />
        </li>
      ))}
    </ul>
  </SuggestionCard>
)

const EventText = ({ event }: { event: EventCandidate }) => (
  <div className="grid min-w-0 flex-1 gap-0.5 text-sm">
    <span className="truncate font-medium">{eventTitle(event)}</span>
    <span className="flex items-center gap-1.5 text-xs text-base-foreground-placeholder">
      <Icons.Clock className="size-3" />
      {formatTimeRange(event.startAt, event.endAt)}
    </span>
  </div>
)
