import type { CardCalendarEvent } from '@desktop/bridge-records'

/** An event of a connected calendar, as cards and start requests carry it. */
export const CARD_EVENT: CardCalendarEvent = {
  externalCalendarId: 'primary',
  externalEventId: 'e7',
  name: 'Intake',
  startDate: '2031-05-04T09:30:00.000Z',
  duration: 30,
  meetUrl: null,
  attendeeCount: 2,
}
