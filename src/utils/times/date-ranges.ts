import { startOfDay, startOfYear, subDays, subMonths } from 'date-fns'

/** The stretches of time that lists are filtered by. All of them end today. */
export const DATE_RANGE_OPTIONS = [
  'today',
  'last-7-days',
  'last-30-days',
  'last-12-months',
  'this-year',
] as const
export type DateRange = (typeof DATE_RANGE_OPTIONS)[number]

/** Today counts as one of the days. */
const START: Record<DateRange, (today: Date) => Date> = {
  today: (today) => today,
  'last-7-days': (today) => subDays(today, 6),
  'last-30-days': (today) => subDays(today, 29),
  'last-12-months': (today) => subMonths(today, 12),
  'this-year': startOfYear,
}

export const getDateRangeStart = (range: DateRange, now: Date) => START[range](startOfDay(now))
