import { calendarEventToVisitDraft, type CalendarEvent } from '@/services/google-calendar'
import { useOpenCalendarEventAsVisit } from '@/services/live-session'
import { isStartable } from '@/services/visits'
import { useSessionStart } from './session-start'

/** A calendar event becomes a visit that is prepared, or that starts, together with the event's meeting. */
export function useCalendarEventActions() {
  const { startSession, isStarting, isStartingThis } = useSessionStart()
  const { open, isOpening } = useOpenCalendarEventAsVisit()
  const openEvent = (event: CalendarEvent) => open(calendarEventToVisitDraft(event, new Date()))
  return {
    isStarting: isStarting || isOpening,
    isStartingThis,
    open: openEvent,
    /** `now`: when the button was drawn, which then said what it does. Null for whoever may not record. */
    start:
      startSession &&
      ((event: CalendarEvent, now: Date) =>
        isStartable(event.startAt, now)
          ? startSession({ event: calendarEventToVisitDraft(event, now), joinsMeeting: true })
          : openEvent(event)),
  }
}
