import { t } from '@/i18n'
import type { DateRange } from '@/utils/times/date-ranges'

export const getDateRangeLabel = (range: DateRange) => t(`patients.filters.lastSession.options.${range}`)
