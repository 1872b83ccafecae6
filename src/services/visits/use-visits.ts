import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { useLastingQuery, type LastingExtras } from '@/config/queries/lasting-query'
import type { VisitList } from './api'
import type { UpcomingAppointments } from './appointments/appointments'
import { visitQueries } from './queries'
import type { ActiveVisit } from './visit'
import type { TrashedVisitsRequest, VisitListRequest, VisitPeriod, VisitSearch } from './requests'
import type { CalendarEventSuggestion, PatientSuggestion } from './appointments/suggestions'
import type { VisitDetail } from './visit-detail'

export const useVisit = <Selected = VisitDetail>(id: number, extras?: QueryExtras<VisitDetail, Selected>) =>
  useDomainQuery(visitQueries.detail(id), extras)

export const useActiveVisit = <Selected = ActiveVisit | null>(
  extras?: QueryExtras<ActiveVisit | null, Selected>,
) => useDomainQuery(visitQueries.active, extras)

/** What is planned for an event of the calendar moves with it, and nobody tells this page. */
export const PLANS_REFETCH_MS = 60_000

export const useStartableAppointments = (
  graceMinutes: number,
  windowHours: number,
  extras?: LastingExtras<UpcomingAppointments>,
) =>
  useLastingQuery(visitQueries.startableAppointments(graceMinutes, windowHours), {
    refetchInterval: PLANS_REFETCH_MS,
    ...extras,
  })

export const useVisitList = (request: VisitListRequest, extras?: QueryExtras<VisitList>) =>
  useLastingQuery(visitQueries.list(request), {
    owner: request.filter?.patientId,
    ...extras,
  })

export const useVisitSearch = (search: VisitSearch) => useLastingQuery(visitQueries.search(search))

export const useTrashedVisits = (request: TrashedVisitsRequest) =>
  useLastingQuery(visitQueries.trashedList(request))

export const useVisitSummary = (period: VisitPeriod) => useDomainQuery(visitQueries.summary(period))

// A suggestion that fails is not worth a second try: the clinician can always choose by hand.

const SUGGESTION_POLL_MS = 3_000

export const usePatientSuggestion = (id: number, extras?: QueryExtras<PatientSuggestion>) =>
  useDomainQuery(visitQueries.patientSuggestion(id), {
    retry: false,
    refetchInterval: ({ state }) => state.data?.pending === true && SUGGESTION_POLL_MS,
    ...extras,
  })

export const useCalendarEventSuggestion = (id: number, extras?: QueryExtras<CalendarEventSuggestion>) =>
  useDomainQuery(visitQueries.calendarEventSuggestion(id), { retry: false, ...extras })

export const useLinkedCalendarEvent = (id: number) =>
  useDomainQuery(visitQueries.linkedCalendarEvent(id), { retry: false })
