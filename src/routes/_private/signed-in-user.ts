import { redirect } from '@tanstack/react-router'
import { queryClient } from '@/config/queries/query-client'
import { toClinicTeam } from '@/services/teams/records'
import { getTeamSetupDraft } from '@/services/teams/team-setup-store'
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

/** The last step of a team's setup needs what the first has collected. */
export async function requireTeamSetupDraft() {
  await requireNoClinicTeam()
  if (!getTeamSetupDraft()) throw redirect({ to: '/team/new', replace: true })
}
