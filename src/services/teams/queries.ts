import { queryOptions } from '@tanstack/react-query'
import { useDomainQuery, type QueryExtras } from '@/config/queries/domain-hooks'
import { createQueryKeys } from '@/config/queries/query-keys'
import { useMe } from '@/services/users'
import {
  fetchInactiveTeams,
  fetchMyTeamInvitations,
  fetchTeamInvitationInvitee,
  fetchTeamInvitationPreview,
  fetchTeamInvitations,
  fetchTeamMembers,
} from './api'
import { mayRecordSessions, toClinicPatientAccess, toClinicTeam } from './clinic-team'
import { sortInvitationsByExpiry } from './invitations'
import type { Viewer } from './record-access'
import type {
  InactiveTeam,
  MyTeamInvitation,
  TeamInvitation,
  TeamInvitationInvitee,
  TeamInvitationPreview,
  TeamMember,
} from './team'

export const teamKeys = createQueryKeys('teams', {
  members: null,
  invitations: null,
  inactive: null,
  myInvitations: null,
  invitationPreview: (token: string) => [token],
  invitationInvitee: (token: string) => [token],
})

export const teamQueries = {
  members: queryOptions<TeamMember[]>({
    queryKey: teamKeys.members,
    queryFn: ({ signal }) => fetchTeamMembers({ signal }),
  }),
  invitations: queryOptions<TeamInvitation[]>({
    queryKey: teamKeys.invitations,
    queryFn: ({ signal }) => fetchTeamInvitations({ signal }),
  }),
  inactive: queryOptions<InactiveTeam[]>({
    queryKey: teamKeys.inactive,
    queryFn: ({ signal }) => fetchInactiveTeams({ signal }),
  }),
  myInvitations: queryOptions<MyTeamInvitation[]>({
    queryKey: teamKeys.myInvitations,
    queryFn: ({ signal }) => fetchMyTeamInvitations({ signal }),
  }),
  invitationPreview: (token: string) =>
    queryOptions<TeamInvitationPreview>({
      queryKey: teamKeys.invitationPreview(token),
      queryFn: ({ signal }) => fetchTeamInvitationPreview(token, { signal }),
    }),
  invitationInvitee: (token: string) =>
    queryOptions<TeamInvitationInvitee>({
      queryKey: teamKeys.invitationInvitee(token),
      queryFn: ({ signal }) => fetchTeamInvitationInvitee(token, { signal }),
    }),
}

/** The user's clinic: null for someone who works alone, undefined until the user is known. */
export const useClinicTeam = () => useMe({ select: toClinicTeam })

export function useUserRole(): Viewer {
  const { data: userId = null } = useMe({ select: ({ id }) => id })
  const { data: team } = useClinicTeam()
  return { userId, role: team?.role ?? null }
}

/** Whatever starts a session or goes on with one asks this before it shows. Whoever is not known yet may. */
export const useCanRecordSessions = () => useMe({ select: mayRecordSessions }).data ?? true

export const useClinicPatientAccess = () => useMe({ select: toClinicPatientAccess })

export const useTeamMembers = (extras?: QueryExtras<TeamMember[]>) =>
  useDomainQuery(teamQueries.members, extras)

export const useTeamInvitations = () => useDomainQuery(teamQueries.invitations)

export const useInactiveTeams = (extras?: QueryExtras<InactiveTeam[]>) =>
  useDomainQuery(teamQueries.inactive, extras)

/** Which ones the user can accept now. Nobody joins a second clinic; and what is withdrawn or new, an open page hears. */
export function useAcceptableInvitations(): MyTeamInvitation[] {
  const { data: team } = useClinicTeam()
  const worksAlone = team === null
  const { data = [] } = useDomainQuery(teamQueries.myInvitations, { enabled: worksAlone })
  return worksAlone ? sortInvitationsByExpiry(data) : []
}

export const useTeamInvitationPreview = (token: string, extras?: QueryExtras<TeamInvitationPreview>) =>
  useDomainQuery(teamQueries.invitationPreview(token), extras)

export const useTeamInvitationInvitee = (token: string, extras?: QueryExtras<TeamInvitationInvitee>) =>
  useDomainQuery(teamQueries.invitationInvitee(token), extras)
