import { differenceInCalendarDays, formatDistance, startOfDay } from 'date-fns'
import { DATE_LOCALE, t } from '@/i18n'

export function formatLastVisitRelative(date: Date, today: Date) {
  const daysAgo = differenceInCalendarDays(today, date)
  if (daysAgo <= 0) return t('patients.list.relative.today')
  if (daysAgo === 1) return t('patients.list.relative.yesterday')
  // From day to day: seen in the afternoon, the start of a day three days ago is nearer to four.
  return formatDistance(startOfDay(date), today, { addSuffix: true, locale: DATE_LOCALE })
}
