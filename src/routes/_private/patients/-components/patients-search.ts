import { getRouteApi, useNavigate } from '@tanstack/react-router'
import type { PatientListFilter } from '@/services/patients'
import { getDateRangeStart, type DateRange } from '@/utils/times/date-ranges'

export const PATIENTS_ROUTE_ID = '/_private/patients'
const route = getRouteApi(PATIENTS_ROUTE_ID)

export type SessionsCountRange = 'none' | 'one-to-three' | 'four-to-ten' | 'more-than-ten'
export type PatientScope = 'mine' | 'unassigned'
export type PatientSort = `${'name' | 'date' | 'sessions' | 'age'}-${'asc' | 'desc'}`
export type PatientsView = 'list' | 'cards'

export type PatientFilters = { lastSession?: DateRange; sessions?: SessionsCountRange; scope?: PatientScope }

const SESSIONS_COUNT: Record<SessionsCountRange, PatientListFilter> = {
  none: { visitsCountMax: 0 },
  'one-to-three': { visitsCountMin: 1, visitsCountMax: 3 },
  'four-to-ten': { visitsCountMin: 4, visitsCountMax: 10 },
  'more-than-ten': { visitsCountMin: 11 },
}

/** What the backend is asked for; nothing when everybody is wanted. */
export function buildPatientsFilter(
  { lastSession, sessions, scope, name }: PatientFilters & { name: string },
  now: Date,
): PatientListFilter | undefined {
  const filter: PatientListFilter = {
    ...(name && { name }),
    ...(lastSession && { lastVisitAfter: getDateRangeStart(lastSession, now).toISOString() }),
    ...(sessions && SESSIONS_COUNT[sessions]),
    ...(scope && { [scope]: true }),
  }
  return Object.keys(filter).length > 0 ? filter : undefined
}

/** Older links say `mine=true` for what is now one of two scopes. */
const resolvePatientScope = ({ scope, mine }: { scope?: PatientScope; mine?: boolean }) =>
  scope ?? (mine ? 'mine' : undefined)

const NO_FILTERS = { lastSession: undefined, sessions: undefined, scope: undefined } satisfies Record<
  keyof PatientFilters,
  undefined
>

/** Search, filters, order and look of the list stand in the address of the page. */
export function usePatientsSearch(canFilterScope: boolean) {
  const search = route.useSearch()
  const navigate = useNavigate()
  const filters: PatientFilters = {
    lastSession: search.lastSession,
    sessions: search.sessions,
    scope: canFilterScope ? resolvePatientScope(search) : undefined,
  }

  /** Each change leads to the first page of the list. */
  const changeSearch = (changes: PatientFilters & { sort?: PatientSort }) =>
    void navigate({
      from: '/patients',
      to: '.',
      search: (current) => ({
        ...current,
        scope: resolvePatientScope(current),
        mine: undefined,
        ...changes,
        page: 1,
      }),
      resetScroll: false,
    })

  return {
    sort: search.sort,
    view: search.view,
    filters,
    activeFiltersCount: Object.values(filters).filter((filter) => filter !== undefined).length,
    changeSearch,
    clearFilters: () => changeSearch(NO_FILTERS),
    changeView: (view: PatientsView) =>
      void navigate({ from: '/patients', to: '.', search: (current) => ({ ...current, view }) }),
  }
}
export type PatientsSearchState = ReturnType<typeof usePatientsSearch>
