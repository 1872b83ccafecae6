import { formatShortDateTime } from '@/i18n/dates'
import type { Visit } from '@/services/visits'

/** A visit without a name goes by its start. */
export const getVisitTitle = ({ name, startDate }: Pick<Visit, 'name' | 'startDate'>) =>
  name || formatShortDateTime(startDate)
