import { useId } from 'react'
import { Button } from '@/components/kit/actions/button'
import { ListError } from '@/components/lists/list-error'
import { t } from '@/i18n'
import { useHiddenCalendarEvents, type HiddenEvent } from '@/services/google-calendar'
import { getEventTitle } from '../-grid/describe-member'

type HiddenEventsProps = { onShow: (event: HiddenEvent) => Promise<void> }

/** What was hidden from the week, on whatever device, with the way back. */
export function HiddenEvents({ onShow }: HiddenEventsProps) {
  const id = useId()
  const { data: events = [], isLoadingError, isFetching, refetch } = useHiddenCalendarEvents()
  if (isLoadingError) {
    return (
      <ListError
        text={t('visits.calendar.hidden.error')}
        isRetrying={isFetching}
        onRetry={() => void refetch()}
      />
    )
  }
  if (events.length === 0) return null
  return (
    <section aria-labelledby={id} className="grid gap-2 border-t border-base-border pt-3">
      <h3 id={id} className="font-semibold">
        {t('visits.calendar.hidden.title')}
      </h3>
      <ul className="grid gap-1">
        {events.map((event) => (
          <li key={`${event.calendarId}:${event.eventId}`} className="flex items-center gap-3">
            <span className="min-w-0 grow">
              <span className="ph-no-capture block truncate">{getEventTitle(event)}</span>
              {event.seriesId && (
                <span className="block text-xs text-base-foreground-muted">
                  {t('visits.calendar.hidden.series')}
                </span>
              )}
            </span>
            <Button
              variant="tertiary"
              size="sm"
              aria-label={t('visits.calendar.hidden.showEvent', { title: getEventTitle(event) })}
              onClick={() => void onShow(event)}
            >
              {t('visits.calendar.hidden.show')}
            </Button>
          </li>
        ))}
      </ul>
    </section>
  )
}
