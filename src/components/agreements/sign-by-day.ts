import { formatDate } from '@/i18n/dates'

/** The same last day for everybody, wherever the clinic is. */
export const formatSignByDay = (signBy: string) => formatDate(signBy.slice(0, 10))
