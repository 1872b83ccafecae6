import { createQueryKeys } from '@/config/queries/query-keys'
import type { CalendarWindow } from './records'

export const googleCalendarKeys = createQueryKeys('googleCalendar', {
  connection: null,
  events: ({ from, to }: CalendarWindow) => [from, to],
  hiddenEvents: null,
  guestProfiles: (emails: readonly string[]) => [emails],
})
