import { keepPreviousData } from '@tanstack/react-query'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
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

export const useVisitSummary = (period: VisitPeriod) => useDomainQuery(visitQueries.summary(period))

export const useStartableAppointments = (
  graceMinutes: number,
  windowHours: number,
  extras?: QueryExtras<UpcomingAppointments>,
) => useDomainQuery(visitQueries.startableAppointments(graceMinutes, windowHours), extras)

// Lists keep what they show until the next page or filter has loaded.

export const useVisitList = (request: VisitListRequest, extras?: QueryExtras<VisitList>) =>
  useDomainQuery(visitQueries.list(request), { placeholderData: keepPreviousData, ...extras })

export const useVisitSearch = (search: VisitSearch) =>
  useDomainQuery(visitQueries.search(search), { placeholderData: keepPreviousData })

export const useTrashedVisits = (request: TrashedVisitsRequest) =>
  useDomainQuery(visitQueries.trashedList(request), { placeholderData: keepPreviousData })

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
