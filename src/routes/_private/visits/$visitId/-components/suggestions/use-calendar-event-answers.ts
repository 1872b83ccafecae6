import { toast } from 'sonner'
import { t } from '@/i18n'
import { isCalendarNeedsReconnectError } from '@/services/google-calendar'
import {
  isCalendarEventAlreadyLinkedError,
  isCalendarEventNotLinkableError,
  useDismissCalendarEventSuggestion,
  useLinkCalendarEvent,
  type CalendarEventSuggestion,
} from '@/services/visits'

export type EventCandidate = NonNullable<CalendarEventSuggestion['candidates']>[number]

export const eventTitle = ({ title }: Pick<EventCandidate, 'title'>) =>
  title || t('visitDetail.calendarEventSuggestion.untitled')

/** Links the suggested event to the visit, or has the suggestion forgotten. */
export function useCalendarEventAnswers(visitId: number) {
  const { mutateAsync: linkEvent, isPending: isLinking } = useLinkCalendarEvent()
  const { mutate: dismissSuggestion, isPending: isDismissing } = useDismissCalendarEventSuggestion({
    onError: () => toast.error(t('visitDetail.calendarEventSuggestion.dismissError')),
  })

  async function link(candidate: EventCandidate) {
    const { externalCalendarId, externalEventId } = candidate
    try {
      await linkEvent({ id: visitId, externalCalendarId, externalEventId })
    } catch (error) {
      showRefusal(error)
      return
    }
    toast.success(t('visitDetail.calendarEventSuggestion.linked.title', { title: eventTitle(candidate) }), {
      description: t('visitDetail.calendarEventSuggestion.linked.description'),
    })
  }

  return {
    link,
    dismiss: () => dismissSuggestion(visitId),
    isLinking,
    isBusy: isLinking || isDismissing,
  }
}

function showRefusal(error: unknown) {
  if (isCalendarEventAlreadyLinkedError(error)) {
    toast.error(t('visitDetail.calendarEventSuggestion.alreadyLinked'))
  } else if (isCalendarNeedsReconnectError(error)) {
    toast.error(t('visitDetail.calendarEventSuggestion.needsReconnect.title'), {
      description: t('visitDetail.calendarEventSuggestion.needsReconnect.description'),
    })
  } else if (isCalendarEventNotLinkableError(error)) {
    toast.error(t('visitDetail.calendarEventSuggestion.notLinkable'))
  } else {
    toast.error(t('visitDetail.calendarEventSuggestion.linkError'))
  }
}
