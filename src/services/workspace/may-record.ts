import { useIsCoveredByBaa } from '@/services/agreements'
import { useHasSessionToFinish } from '@/services/live-session'
import { useCanRecordSessions } from '@/services/teams'

/**
 * Not in a role without patients, nor without a valid agreement: but a session that is open when it runs out goes on.
 * Whoever is not known yet may, as far as anybody can tell.
 */
export function useMayRecord(): boolean {
  const canRecord = useCanRecordSessions()
  const isInSession = useHasSessionToFinish()
  const isCovered = useIsCoveredByBaa()
  return (isInSession || isCovered) && canRecord
}
