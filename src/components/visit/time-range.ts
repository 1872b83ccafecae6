import { format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'

export const formatTime12h = (timestamp: string | Date) =>
  format(timestamp, 'h:mm a', { locale: DATE_LOCALE })

export const formatTimeRange = (startAt: string, endAt: string) =>
  `${formatTime12h(startAt)} – ${formatTime12h(endAt)}`
