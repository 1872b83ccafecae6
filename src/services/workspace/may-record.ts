import { getBaaCoverage, isBaaBlocking } from '@/services/agreements'
import { canRecordSessions, toClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'

/**
 * Not in a clinic whose agreement is overdue, nor in a role without patients. A day to sign by passes for a page when
 * it next hears of its user. Whoever is not known yet may, as far as anybody can tell.
 */
export function useMayRecord(): boolean {
  const { data: user, dataUpdatedAt } = useMe()
  if (!user) return true
  return (
    !isBaaBlocking(getBaaCoverage(user, new Date(dataUpdatedAt))) &&
    canRecordSessions(toClinicTeam(user)?.role ?? null)
  )
}
