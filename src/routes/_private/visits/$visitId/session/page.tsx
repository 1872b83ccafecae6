import { getRouteApi, Navigate } from '@tanstack/react-router'
import { useState } from 'react'
import { VisitLoadError } from '@/components/visit/visit-load-error'
import { hasRecord, isScheduledVisit, PLANS_REFETCH_MS, useVisit, type VisitDetail } from '@/services/visits'
import { LiveSessionPage } from './-components/live-session-page'
import { OtherSessionQuestion } from './-components/other-session-question'
import { SessionSkeleton } from './-components/session-skeleton'
import { SESSION_VIEWER_ROLE, useSessionViewerRole } from './-session/session-viewer'
import { useGoToRecord } from './-session/use-go-to-record'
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
  if (role === SESSION_VIEWER_ROLE.COLLEAGUE) return <ToRecord visit={visit} />
  return <Session key={visit.id} visit={visit} />
}

const ToRecord = ({ visit }: { visit: VisitDetail }) => (
  <Navigate to="/visits/$visitId" params={{ visitId: String(visit.id) }} replace />
)

function Session({ visit }: { visit: VisitDetail }) {
  const [wasOver] = useState(hasRecord(visit))
  return wasOver ? <ToRecord visit={visit} /> : <OpenSession visit={visit} />
}

function OpenSession({ visit }: { visit: VisitDetail }) {
  useGoToRecord(visit)
  const { isOpen, isOtherHeld } = useOpenSession(visit)
  if (isOtherHeld) return <OtherSessionQuestion visit={visit} />
  return isOpen ? <LiveSessionPage visit={visit} /> : <SessionSkeleton />
}
