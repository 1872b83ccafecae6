import { redirect } from '@tanstack/react-router'
import { queryClient } from '@/config/queries/query-client'
import { toClinicTeam } from '@/services/teams/records'
import { userQueries } from '@/services/users'

/** The user as already known, else as the backend says. */
export const loadMe = () => queryClient.ensureQueryData(userQueries.me)

/** Nothing is known of a user who cannot be loaded: they count as working alone. */
const isInClinicTeam = () =>
  loadMe().then(
    (user) => toClinicTeam(user) !== null,
    () => false,
  )

export async function requireNoClinicTeam() {
  if (await isInClinicTeam()) throw redirect({ to: '/', replace: true })
}

export async function requireClinicTeam() {
  if (!(await isInClinicTeam())) throw redirect({ to: '/team/new', replace: true })
}
