import { addDays, endOfDay, format, isSameMonth, isSameYear, startOfWeek } from 'date-fns'
import { DATE_LOCALE } from './formats'

/** The weeks of the calendar, which begin on Sunday (0) or Monday (1) as the user likes. */

type WeekStart = 0 | 1

const DAYS_PER_WEEK = 7

export const weekDays = (date: Date, weekStartsOn: WeekStart) =>
  Array.from({ length: DAYS_PER_WEEK }, (_, day) => addDays(startOfWeek(date, { weekStartsOn }), day))

/** The week as a filter of visits: both ends belong to it. */
export function weekRange(date: Date, weekStartsOn: WeekStart) {
  const start = startOfWeek(date, { weekStartsOn })
  return {
    startDate: start.toISOString(),
    endDate: endOfDay(addDays(start, DAYS_PER_WEEK - 1)).toISOString(),
  }
}

/** The week as a window of calendar events: it ends where the next one begins. */
export function weekQueryRange(date: Date, weekStartsOn: WeekStart) {
  const start = startOfWeek(date, { weekStartsOn })
  return { from: start.toISOString(), to: addDays(start, DAYS_PER_WEEK).toISOString() }
}

const write = (date: Date, pattern: string) => format(date, pattern, { locale: DATE_LOCALE })

export const formatLongDate = (date: Date) => write(date, 'EEE, MMM d, yyyy')

/** "Mar 3 – 9, 2024": month and year are said again only where they change. */
export function formatWeekRange(date: Date, weekStartsOn: WeekStart) {
  const first = startOfWeek(date, { weekStartsOn })
  const last = addDays(first, DAYS_PER_WEEK - 1)
  const firstPattern = isSameYear(first, last) ? 'MMM d' : 'MMM d, yyyy'
  const lastPattern = isSameMonth(first, last) ? 'd, yyyy' : 'MMM d, yyyy'
  return `${write(first, firstPattern)} – ${write(last, lastPattern)}`
}
