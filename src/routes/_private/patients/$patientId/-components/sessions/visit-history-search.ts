import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { endOfDay } from 'date-fns'
import type { VisitListRequest, VisitType } from '@/services/visits'
import { getDateRangeStart, type DateRange } from '@/utils/date-ranges'

const route = getRouteApi('/_private/patients/$patientId')

export type VisitHistoryFilters = { sessionsDate?: DateRange; sessionsType?: VisitType }
type VisitHistorySearch = VisitHistoryFilters & { sessionsPage?: number }

/** A range is answered as a whole, everything else page by page. */
export function buildVisitHistoryQuery(
  patientId: number,
  { sessionsDate, sessionsType, sessionsPage = 1 }: VisitHistorySearch,
  now: Date,
): VisitListRequest {
  const filter = { patientId, ...(sessionsType && { visitType: sessionsType }) }
  if (!sessionsDate) return { filter, page: sessionsPage, sort: '-start_date' }
  return {
    filter: {
      ...filter,
      startDate: getDateRangeStart(sessionsDate, now).toISOString(),
      endDate: endOfDay(now).toISOString(),
    },
    sort: '-start_date',
  }
}

/** Which sessions of the patient are shown stands in the address of the page. */
export function useVisitHistorySearch() {
  const { sessionsDate, sessionsType, sessionsPage } = route.useSearch()
  const navigate = useNavigate()
  const changeSearch = (changes: VisitHistorySearch, replace = false) =>
    void navigate({
      from: '/patients/$patientId',
      to: '.',
      search: (search) => ({ ...search, ...changes }),
      replace,
      resetScroll: false,
    })
  const changeFilters = (changes: VisitHistoryFilters) =>
    changeSearch({ ...changes, sessionsPage: undefined })
  return {
    search: { sessionsDate, sessionsType, sessionsPage },
    filtersCount: [sessionsDate, sessionsType].filter(Boolean).length,
    changeFilters,
    clearFilters: () => changeFilters({ sessionsDate: undefined, sessionsType: undefined }),
    showPage: (page: number) => changeSearch({ sessionsPage: page }),
    leavePage: () => changeSearch({ sessionsPage: undefined }, true),
  }
}
