import { listOf, readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient, bareApiClient, deleteRecord, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import type { Step } from '@/config/backend/own-request'
import { queryClient } from '@/config/queries/query-client'
import { fetchMe, TEAM_ROLE, userQueries, type TeamRole } from '@/services/users'
import { normalizeEmail } from '@/utils/texts/email-address'
import { toClinicTeam } from './clinic-team'
import { invitationIssueOf } from './failures'
import {
  inactiveTeamSchema,
  myTeamInvitationSchema,
  teamInvitationInviteeSchema,
  teamInvitationPreviewSchema,
  teamInvitationSchema,
  teamMemberSchema,
  teamPatientAccessSchema,
  teamSchema,
  type Team,
  type TeamInvite,
  type TeamMember,
  type TeamPatientAccess,
} from './team'

export const fetchTeamMembers = (options?: ReadOptions) =>
  readRecord(listOf(teamMemberSchema), apiClient.get('team/members', options))

export const fetchTeamInvitations = (options?: ReadOptions) =>
  readRecord(listOf(teamInvitationSchema), apiClient.get('team/invitations', options))

export const fetchInactiveTeams = (options?: ReadOptions) =>
  readRecord(listOf(inactiveTeamSchema), apiClient.get('teams/inactive', options))

export const fetchMyTeamInvitations = (options?: ReadOptions) =>
  readRecord(listOf(myTeamInvitationSchema), apiClient.get('me/team-invitations', options))

const invitationPath = (token: string) => `team-invitations/${encodeURIComponent(token)}`

export const fetchTeamInvitationPreview = (token: string, options?: ReadOptions) =>
  readRecord(teamInvitationPreviewSchema, apiClient.get(invitationPath(token), options))

/** Whom an invitation was sent to. The sign-up page asks it for someone who is not signed in. */
export const fetchTeamInvitationInvitee = (token: string, options?: ReadOptions) =>
  readRecord(teamInvitationInviteeSchema, bareApiClient.get(`${invitationPath(token)}/invitee`, options))

/** The owner signs the agreement for the practice under its legal name. */
type NewClinicTeam = { name: string; legalName: string; acceptBaa: true }

const createClinicTeam = (team: NewClinicTeam): Promise<Pick<Team, 'name'>> =>
  readRecord(teamSchema, apiClient.post('team', toSnakeCaseKeys(team)))

export async function findOwnClinic({ name }: NewClinicTeam) {
  const clinic = toClinicTeam(await fetchMe())
  return clinic?.role === TEAM_ROLE.owner && clinic.name === name ? clinic : null
}

const updateTeamName = (team: { name: string }) => readRecord(teamSchema, apiClient.patch('team', team))

const changeTeamMemberRole = ({ membershipId, role }: { membershipId: number; role: TeamRole }) =>
  readRecord(teamMemberSchema, apiClient.patch(`team/members/${membershipId}`, { role }))

const removeTeamMember = (membershipId: number) => deleteRecord(`team/members/${membershipId}`)

const createTeamInvitation = (invite: TeamInvite) =>
  readRecord(teamInvitationSchema, apiClient.post('team/invitations', invite))

export async function findTeamInvitation({ email, role }: TeamInvite) {
  const invitations = await fetchTeamInvitations()
  return (
    invitations.find((sent) => normalizeEmail(sent.email) === normalizeEmail(email) && sent.role === role) ??
    null
  )
}

const revokeTeamInvitation = (invitationId: number) => deleteRecord(`team/invitations/${invitationId}`)

async function findMembership() {
  const me = await fetchMe()
  if (!toClinicTeam(me)) return null
  const members = await fetchTeamMembers()
  return members.find(({ userId }) => userId === me.id) ?? null
}

/** Where the user is a member since they were last asked for. */
export async function findNewMembership() {
  const before = queryClient.getQueryData(userQueries.me.queryKey)
  return before && toClinicTeam(before) ? null : findMembership()
}

/** "Join" may be pressed in two windows: for the second one the invitation is used, and its person has joined. */
const joinOnce =
  <Invitation>(accept: (invitation: Invitation) => Promise<TeamMember>) =>
  async (invitation: Invitation, step: Step) => {
    try {
      return await accept(invitation)
    } catch (error) {
      const membership = invitationIssueOf(error) === 'used' ? await step(findMembership) : null
      if (!membership) throw error
      return membership
    }
  }

const acceptTeamInvitation = joinOnce((token: string) =>
  readRecord(teamMemberSchema, apiClient.post('team-invitations/accept', { token })),
)

const acceptMyTeamInvitation = joinOnce((invitationId: number) =>
  readRecord(teamMemberSchema, apiClient.post(`me/team-invitations/${invitationId}/accept`)),
)

async function declineMyTeamInvitation(invitationId: number): Promise<void> {
  await apiClient.post(`me/team-invitations/${invitationId}/decline`)
}

const updateTeamPatientAccess = (access: TeamPatientAccess) =>
  readRecord(teamPatientAccessSchema, apiClient.patch('team/patient-access', toSnakeCaseKeys(access)))

const scheduleTeamDeletion = (teamId: number) =>
  readRecord(inactiveTeamSchema, apiClient.post(`teams/${teamId}/deletion`, undefined, REPEATABLE))

const cancelTeamDeletion = (teamId: number) =>
  readRecord(inactiveTeamSchema, apiClient.delete(`teams/${teamId}/deletion`))

export async function findDeclined(invitationId: number) {
  const invitations = await fetchMyTeamInvitations()
  return invitations.some(({ id }) => id === invitationId) ? null : undefined
}

export const teamMutations = {
  createClinicTeam,
  updateTeamName,
  changeTeamMemberRole,
  removeTeamMember,
  createTeamInvitation,
  revokeTeamInvitation,
  acceptTeamInvitation,
  acceptMyTeamInvitation,
  declineMyTeamInvitation,
  updateTeamPatientAccess,
  scheduleTeamDeletion,
  cancelTeamDeletion,
}
