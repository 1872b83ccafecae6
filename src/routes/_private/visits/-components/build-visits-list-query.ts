import { endOfDay } from 'date-fns'
import type { VisitSearch } from '@/services/visits'
import { getDateRangeStart } from '@/utils/times/date-ranges'
import type { VisitsListFilters } from './use-visits-list-filters'

type ListPosition = { now: Date; page: number; search: string }

export const buildVisitsListQuery = (
  { status, patient, date }: VisitsListFilters,
  { now, page, search }: ListPosition,
): VisitSearch => ({
  page,
  search: search || undefined,
  statuses: status,
  hasPatient: patient && patient === 'linked',
  startDate: date && getDateRangeStart(date, now).toISOString(),
  endDate: date && endOfDay(now).toISOString(),
})
