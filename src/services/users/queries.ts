import { queryOptions } from '@tanstack/react-query'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { queryClient, shouldRetryQuery } from '@/config/queries/query-client'
import { createQueryKeys } from '@/config/queries/query-keys'
import { followOtherTabs, getAuthStoreState, useIsAuthenticated, userArrived } from '@/services/auth'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { fetchEntitlements, fetchMe } from './api'
import { WEEK_START, type CurrentUser, type Entitlements } from './records'

const userKeys = createQueryKeys('users', { me: null, entitlements: null })
// Only the end of the session takes the user away from the page.
queryClient.setQueryDefaults(userKeys.me, { meta: { isInUse: () => true } })

export const userQueries = {
  me: queryOptions<CurrentUser>({
    queryKey: userKeys.me,
    queryFn: ({ signal }) => fetchSignedInUser(signal),
    // Also offline: a computer that has just woken up finds its network a little later, and without an answer the
    // guards ask for a sign-in.
    retry: shouldRetryQuery,
    // The desktop application waits at its start for as long as that takes.
    ...(IS_DESKTOP_APP && { retryDelay: 2_000 }),
    // Whoever is refused something may have another clinic or role by now.
    meta: { address: '' },
  }),
  entitlements: queryOptions<Entitlements>({
    queryKey: userKeys.entitlements,
    queryFn: ({ signal }) => fetchEntitlements({ signal }),
  }),
}

async function fetchSignedInUser(signal: AbortSignal) {
  const { sessionNumber } = getAuthStoreState()
  const user = await fetchMe({ signal })
  // A late answer tells of a session that has ended.
  if (getAuthStoreState().sessionNumber === sessionNumber && !userArrived(user.id)) await followOtherTabs()
  return user
}

/** The signed-in user. `enabled: false` only reads what is already known. */
export function useMe<Selected = CurrentUser>(extras?: QueryExtras<CurrentUser, Selected>) {
  const isAuthenticated = useIsAuthenticated()
  return useDomainQuery(userQueries.me, { ...extras, enabled: extras?.enabled ?? isAuthenticated })
}

/** What the user's plan allows. */
export const useEntitlements = () =>
  useDomainQuery(userQueries.entitlements, { enabled: useIsAuthenticated() })

/** The first day of the user's week: 0 for Sunday, 1 for Monday. */
export function useWeekStartsOn(): 0 | 1 {
  const { data: user } = useMe()
  return user?.weekStartsOn === WEEK_START.monday ? 1 : 0
}
