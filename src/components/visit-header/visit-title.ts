import { formatDateTime, formatShortDateTime } from '@/i18n/dates'
import type { Visit } from '@/services/visits'

/** A visit without a name goes by its start. */
export const getVisitTitle = ({ name, startDate }: Pick<Visit, 'name' | 'startDate'>) =>
  name || formatShortDateTime(startDate)

/** For files: they leave the house, and may be read in any year. */
export const getVisitFileTitle = ({ name, startDate }: Pick<Visit, 'name' | 'startDate'>) =>
  name || formatDateTime(startDate)
