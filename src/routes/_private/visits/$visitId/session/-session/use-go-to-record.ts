import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent } from 'react'
import { workLostBy } from '@/services/unfinished-work'
import { hasRecord, type VisitDetail } from '@/services/visits/records'

const LOOK_EVERY_MS = 500

/**
 * The session may end from a call, the widget or another device while somebody types a new patient here. Its record takes
 * the place of this page once that is done.
 */
export function useGoToRecord(visit: VisitDetail) {
  const navigate = useNavigate()
  const isOver = hasRecord(visit)
  const goToRecord = useEffectEvent(() => {
    if (workLostBy('leavingPage').length > 0) return false
    void navigate({ to: '/visits/$visitId', params: { visitId: String(visit.id) }, replace: true })
    return true
  })
  useEffect(() => {
    if (!isOver || goToRecord()) return undefined
    const timer = setInterval(() => goToRecord() && clearInterval(timer), LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [isOver])
}
