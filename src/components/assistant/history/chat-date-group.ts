import { differenceInCalendarDays, isValid, parseISO } from 'date-fns'

/** How many calendar days old a chat of the group may be. */
const LARGEST_AGE_DAYS = { today: 0, yesterday: 1, week: 7, month: 30, older: Infinity }

export const CHAT_DATE_GROUPS = ['today', 'yesterday', 'week', 'month', 'older'] as const
export type ChatDateGroup = (typeof CHAT_DATE_GROUPS)[number]

export function getChatDateGroup(time: string, today: Date): ChatDateGroup {
  const date = parseISO(time)
  const ageDays = isValid(date) ? differenceInCalendarDays(today, date) : Infinity
  return CHAT_DATE_GROUPS.find((group) => ageDays <= LARGEST_AGE_DAYS[group]) ?? 'older'
}
