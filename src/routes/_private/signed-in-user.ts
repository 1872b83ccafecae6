import { isCancelledError } from '@tanstack/react-query'
import { redirect } from '@tanstack/react-router'
import { queryClient } from '@/config/queries/query-client'
import { getAuthStoreState } from '@/services/auth'
import { toClinicTeam } from '@/services/teams/records'
import { userQueries, type CurrentUser } from '@/services/users'
import { TEAM_ROLE } from '@/services/users/records'

/** The user as already known, else as the backend says. A sign-in calls off what was asked before it. */
export const loadMe = (): Promise<CurrentUser> =>
  queryClient.ensureQueryData(userQueries.me).catch((error: unknown) => {
    if (isCancelledError(error) && getAuthStoreState().isAuthenticated) return loadMe()
    throw error
  })

export const meKnownAt = () => queryClient.getQueryState(userQueries.me.queryKey)?.dataUpdatedAt ?? Date.now()

/** Nothing is known of a user who cannot be loaded: they count as working alone. */
const isInClinicTeam = () =>
  loadMe().then(
    (user) => toClinicTeam(user) !== null,
    () => false,
  )

export async function requireNoClinicTeam() {
  if (await isInClinicTeam()) throw redirect({ to: '/', replace: true })
}

/** Who is a member of somebody else's clinic has founded nothing. */
export async function requireOwnClinicTeam() {
  if (!(await isInClinicTeam())) throw redirect({ to: '/team/new', replace: true })
  if ((await loadMe()).teamRole !== TEAM_ROLE.owner) throw redirect({ to: '/', replace: true })
}
