import { useMe } from '@/services/users'
import { isCoveredByBaa } from './due-agreements'

/**
 * Whether a session may begin. A day to sign by passes for a page when it next hears of its user. Whoever is not known
 * yet may, as far as anybody can tell.
 */
export function useIsCoveredByBaa(): boolean {
  const { data: user, dataUpdatedAt } = useMe()
  return !user || isCoveredByBaa(user, new Date(dataUpdatedAt))
}
