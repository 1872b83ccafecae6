import type { ScheduleVisitForm } from '@/services/visits'

/** A stretch of the calendar: local day `yyyy-MM-dd`, local time `HH:mm`, and minutes. */
export type CalendarSlot = Pick<ScheduleVisitForm, 'date' | 'time' | 'duration'>

export const isSameSlot = (a: CalendarSlot, b: CalendarSlot) =>
  a.date === b.date && a.time === b.time && a.duration === b.duration
