import { readRecordedVisit } from '@/services/agreements'
import { useIsAuthenticated } from '@/services/auth'
import { useActiveVisit } from '@/services/visits'
import { useLiveVisitId } from '../live-visit/live-visit-hooks'
import { useHasLiveVisit } from '../live-visit/recording-guards'

/**
 * A session is open here. A page that was loaded anew has none until its clinician opens it again: so the backend is
 * asked whether the one that this tab recorded last still waits for its end.
 */
export function useHasSessionToFinish(): boolean {
  const isOpenHere = useHasLiveVisit()
  const isAuthenticated = useIsAuthenticated()
  const hasNoneHere = useLiveVisitId() === null
  const recordedBefore = readRecordedVisit()
  const mayBeOpen = hasNoneHere && recordedBefore !== null && isAuthenticated
  const { data: active, isPending } = useActiveVisit({ enabled: mayBeOpen })
  return isOpenHere || (mayBeOpen && (isPending || active?.id === recordedBefore))
}
