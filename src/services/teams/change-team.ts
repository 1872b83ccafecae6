import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { ownChange } from '@/config/queries/own-change'
import { refresh } from '@/config/queries/query-client'
import { patchMe, refreshMe } from '@/services/users'
import { TEAM_KIND, TEAM_ROLE } from '@/services/users/records'
import { findDeclined, findNewMembership, findOwnClinic, findTeamInvitation, teamMutations } from './api'
import { teamKeys } from './queries'
import type { TeamInvite } from './team'

// Who belongs to a team, its name and its rules are read from the user's own record, so what changes them
// refreshes that record too. Refreshing is started, not awaited, unless a caller has to see the new state.

const refreshTeamRoster = () => refresh(teamKeys.members, teamKeys.invitations)
const refreshMyInvitations = () => refresh(teamKeys.myInvitations)
const refreshInactiveTeams = () => refresh(teamKeys.inactive)

function refreshTeamMembership() {
  refreshTeamRoster()
  refreshMyInvitations()
  void refreshMe()
}

type Extras<Name extends keyof typeof teamMutations> = MutationExtras<
  Awaited<ReturnType<(typeof teamMutations)[Name]>>,
  Parameters<(typeof teamMutations)[Name]>[0]
>

/** The user's record follows at once: without it, a page that cannot reach the backend offers the team again. */
export const enterOwnClinic = (teamName: string | null) =>
  patchMe(() => ({
    teamKind: TEAM_KIND.clinic,
    teamName,
    teamRole: TEAM_ROLE.owner,
    baaCovered: true,
    baaReacceptBy: null,
  }))

export const useCreateClinicTeam = () =>
  useDomainMutation(teamMutations.createClinicTeam, {
    find: findOwnClinic,
    onSuccess: ({ name }) => enterOwnClinic(name),
    refresh: refreshTeamMembership,
  })

export const useAcceptTeamInvitation = () =>
  useDomainMutation(teamMutations.acceptTeamInvitation, {
    find: findNewMembership,
    refresh: refreshTeamMembership,
  })

export const useAcceptMyTeamInvitation = (extras?: Extras<'acceptMyTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.acceptMyTeamInvitation,
    { find: findNewMembership, refresh: refreshTeamMembership },
    extras,
  )

export const useDeclineMyTeamInvitation = (extras?: Extras<'declineMyTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.declineMyTeamInvitation,
    { find: findDeclined, refresh: refreshMyInvitations },
    extras,
  )

/** Nobody gets two mails because an answer was lost. */
export const inviteToTeam = (invite: TeamInvite) =>
  ownChange(() => teamMutations.createTeamInvitation(invite), { find: () => findTeamInvitation(invite) })

export const useCreateTeamInvitation = (extras?: Extras<'createTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.createTeamInvitation,
    { find: findTeamInvitation, refresh: refreshTeamRoster },
    extras,
  )

export const useRevokeTeamInvitation = (extras?: Extras<'revokeTeamInvitation'>) =>
  useDomainMutation(teamMutations.revokeTeamInvitation, { refresh: refreshTeamRoster }, extras)

export const useChangeTeamMemberRole = (extras?: Extras<'changeTeamMemberRole'>) =>
  useDomainMutation(teamMutations.changeTeamMemberRole, { refresh: refreshTeamRoster }, extras)

export const useRemoveTeamMember = (extras?: Extras<'removeTeamMember'>) =>
  useDomainMutation(teamMutations.removeTeamMember, { refresh: refreshTeamRoster }, extras)

export const useUpdateTeamName = () =>
  useDomainMutation(teamMutations.updateTeamName, {
    onSuccess: ({ name: teamName }) => patchMe(() => ({ teamName })),
    refresh: () => void refreshMe(),
  })

/** The caller's confirmation already sees the new setting. */
export const useUpdateTeamPatientAccess = (extras?: Extras<'updateTeamPatientAccess'>) =>
  useDomainMutation(
    teamMutations.updateTeamPatientAccess,
    {
      onSuccess: (access) => patchMe(() => access),
      refresh: refreshMe,
    },
    extras,
  )

export const useScheduleTeamDeletion = (extras?: Extras<'scheduleTeamDeletion'>) =>
  useDomainMutation(teamMutations.scheduleTeamDeletion, { refresh: refreshInactiveTeams }, extras)

export const useCancelTeamDeletion = (extras?: Extras<'cancelTeamDeletion'>) =>
  useDomainMutation(teamMutations.cancelTeamDeletion, { refresh: refreshInactiveTeams }, extras)
