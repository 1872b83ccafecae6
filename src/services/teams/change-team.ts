import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { patchMe, refreshMe } from '@/services/users'
import { TEAM_KIND, TEAM_ROLE } from '@/services/users/records'
import { teamMutations } from './api'
import { teamKeys } from './queries'

// Who belongs to a team, its name and its rules are read from the user's own record, so what changes them
// refreshes that record too. Refreshing is started, not awaited, unless a caller has to see the new state.

const refresh = (queryKey: readonly unknown[]) => void queryClient.invalidateQueries({ queryKey })

function refreshTeamRoster() {
  refresh(teamKeys.members)
  refresh(teamKeys.invitations)
}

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
    onSuccess: ({ name }) => {
      enterOwnClinic(name)
      refreshTeamMembership()
    },
  })

export const useAcceptTeamInvitation = (extras?: Extras<'acceptTeamInvitation'>) =>
  useDomainMutation(teamMutations.acceptTeamInvitation, { onSuccess: refreshTeamMembership }, extras)

// An invitation that can no longer be used disappears from the list that offered it.
export const useAcceptMyTeamInvitation = (extras?: Extras<'acceptMyTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.acceptMyTeamInvitation,
    { onSuccess: refreshTeamMembership, onError: refreshMyInvitations },
    extras,
  )

export const useDeclineMyTeamInvitation = (extras?: Extras<'declineMyTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.declineMyTeamInvitation,
    { onSuccess: refreshMyInvitations, onError: refreshMyInvitations },
    extras,
  )

/** The answer may be lost after the invitation went out: the list says so. */
export const useCreateTeamInvitation = (extras?: Extras<'createTeamInvitation'>) =>
  useDomainMutation(
    teamMutations.createTeamInvitation,
    { onSuccess: refreshTeamRoster, onError: refreshTeamRoster },
    extras,
  )

export const useRevokeTeamInvitation = (extras?: Extras<'revokeTeamInvitation'>) =>
  useDomainMutation(teamMutations.revokeTeamInvitation, { onSuccess: refreshTeamRoster }, extras)

/** Refused, the member may have left or changed in another window: the list says so. */
export const useChangeTeamMemberRole = (extras?: Extras<'changeTeamMemberRole'>) =>
  useDomainMutation(
    teamMutations.changeTeamMemberRole,
    { onSuccess: refreshTeamRoster, onError: refreshTeamRoster },
    extras,
  )

export const useRemoveTeamMember = (extras?: Extras<'removeTeamMember'>) =>
  useDomainMutation(teamMutations.removeTeamMember, { onSuccess: refreshTeamRoster }, extras)

export const useUpdateTeamName = () =>
  useDomainMutation(teamMutations.updateTeamName, {
    onSuccess: ({ name: teamName }) => {
      patchMe(() => ({ teamName }))
      void refreshMe()
    },
  })

/** The caller's confirmation already sees the new setting. */
export const useUpdateTeamPatientAccess = (extras?: Extras<'updateTeamPatientAccess'>) =>
  useDomainMutation(
    teamMutations.updateTeamPatientAccess,
    {
      onSuccess: (access) => {
        patchMe(() => access)
        return refreshMe()
      },
    },
    extras,
  )

export const useScheduleTeamDeletion = (extras?: Extras<'scheduleTeamDeletion'>) =>
  useDomainMutation(teamMutations.scheduleTeamDeletion, { onSuccess: refreshInactiveTeams }, extras)

export const useCancelTeamDeletion = (extras?: Extras<'cancelTeamDeletion'>) =>
  useDomainMutation(teamMutations.cancelTeamDeletion, { onSuccess: refreshInactiveTeams }, extras)
