import { getRouteApi, Navigate } from '@tanstack/react-router'
import { VisitLoadError } from '@/components/visit/visit-load-error'
import { hasRecord, isScheduledVisit, PLANS_REFETCH_MS, useVisit, type VisitDetail } from '@/services/visits'
import { LiveSessionPage } from './-components/live-session-page'
import { OtherSessionQuestion } from './-components/other-session-question'
import { SessionSkeleton } from './-components/session-skeleton'
import { SESSION_VIEWER_ROLE, useSessionViewerRole } from './-session/session-viewer'
import { useOpenSession } from './-session/use-open-session'

const route = getRouteApi('/_private/visits/$visitId/session')

export function SessionPage() {
  const { visitId } = route.useParams()
  const {
    data: visit,
    isPending,
    error,
    refetch,
  } = useVisit(Number(visitId), {
    refetchInterval: ({ state: { data } }) =>
      data?.isLinkedToCalendarEvent === true && isScheduledVisit(data) && PLANS_REFETCH_MS,
  })
  const role = useSessionViewerRole(visit)

  if (isPending || (visit && role === SESSION_VIEWER_ROLE.PENDING)) return <SessionSkeleton />
  if (!visit) return <VisitLoadError error={error} onRetry={() => void refetch()} />
  if (hasRecord(visit) || role === SESSION_VIEWER_ROLE.COLLEAGUE) {
    return <Navigate to="/visits/$visitId" params={{ visitId }} replace />
  }
  return <OpenSession key={visit.id} visit={visit} />
}

function OpenSession({ visit }: { visit: VisitDetail }) {
  const { isOpen, isOtherHeld } = useOpenSession(visit)
  if (isOtherHeld) return <OtherSessionQuestion visit={visit} />
  return isOpen ? <LiveSessionPage visit={visit} /> : <SessionSkeleton />
}
