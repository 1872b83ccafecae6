import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { CAPTURE_MODE } from '@/config/analytics/values'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { useAnalyticsSource } from '@/services/analytics'
import { createVisitRequest } from '../api'
import { showInLists } from '../cached-lists'
import { refreshVisitLists } from '../refresh'
import { findNewVisit } from './find-new-visit'

export function useCreateVisit() {
  const source = useAnalyticsSource()
  return useDomainMutation(createVisitRequest, {
    find: findNewVisit,
    onSuccess: (visit, request) => {
      track(ANALYTICS_EVENT.SESSION_CREATED, {
        visit_id: visit.id,
        session_type: request.visitType,
        participant_mode: visit.participantMode,
        source: request.analyticsSource ?? source,
        is_scheduled_future: Date.parse(request.startDate) > Date.now(),
        from_calendar: request.externalEventId !== undefined,
        capture_mode: request.captureMode ?? CAPTURE_MODE.LIVE,
      })
      showInLists(visit)
    },
    refresh: refreshVisitLists,
  })
}
