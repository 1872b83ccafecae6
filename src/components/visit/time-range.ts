import { format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'

const formatTime = (timestamp: string) => format(timestamp, 'h:mm a', { locale: DATE_LOCALE })

export const formatTimeRange = (startAt: string, endAt: string) =>
  `${formatTime(startAt)} – ${formatTime(endAt)}`
