import { format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'

export const formatTime12h = (timestamp: string | Date) =>
  format(timestamp, 'h:mm a', { locale: DATE_LOCALE })

/** The start alone where no end is known. */
export const formatTimeRange = (startAt: string, endAt: string | null) =>
  [startAt, endAt].flatMap((time) => (time ? formatTime12h(time) : [])).join(' – ')
