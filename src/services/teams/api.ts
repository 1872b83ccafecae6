import { z } from 'zod'
import { apiClient, bareApiClient } from '@/config/api'
import { toSnakeCaseKeys } from '@/config/key-case'
import type { TeamRole } from '@/services/users'
import {
  inactiveTeamSchema,
  myTeamInvitationSchema,
  teamInvitationInviteeSchema,
  teamInvitationPreviewSchema,
  teamInvitationSchema,
  teamMemberSchema,
  teamPatientAccessSchema,
  teamSchema,
  type TeamInvite,
  type TeamPatientAccess,
} from './records'

type Abortable = { signal?: AbortSignal }

async function get<Answer>(path: string, answer: z.ZodType<Answer>, options?: Abortable): Promise<Answer> {
  const { data } = await apiClient.get(path, options)
  return answer.parse(data.data)
}

export const fetchTeamMembers = (options?: Abortable) =>
  get('team/members', z.array(teamMemberSchema), options)

export const fetchTeamInvitations = (options?: Abortable) =>
  get('team/invitations', z.array(teamInvitationSchema), options)

export const fetchInactiveTeams = (options?: Abortable) =>
  get('teams/inactive', z.array(inactiveTeamSchema), options)

export const fetchMyTeamInvitations = (options?: Abortable) =>
  get('me/team-invitations', z.array(myTeamInvitationSchema), options)

export const fetchTeamInvitationPreview = (token: string, options?: Abortable) =>
  get(`team-invitations/${encodeURIComponent(token)}`, teamInvitationPreviewSchema, options)

/** Whom an invitation was sent to. The sign-up page asks it for someone who is not signed in. */
export async function fetchTeamInvitationInvitee(token: string, options?: Abortable) {
  const { data } = await bareApiClient.get(`team-invitations/${encodeURIComponent(token)}/invitee`, options)
  return teamInvitationInviteeSchema.parse(data.data)
}

/** The owner signs the agreement for the practice under its legal name. */
type NewClinicTeam = { name: string; legalName: string; acceptBaa: true }

async function createClinicTeam(team: NewClinicTeam) {
  const { data } = await apiClient.post('team', toSnakeCaseKeys(team))
  return teamSchema.parse(data.data)
}

async function updateTeamName(team: { name: string }) {
  const { data } = await apiClient.patch('team', team)
  return teamSchema.parse(data.data)
}

async function changeTeamMemberRole({ membershipId, role }: { membershipId: number; role: TeamRole }) {
  const { data } = await apiClient.patch(`team/members/${membershipId}`, { role })
  return teamMemberSchema.parse(data.data)
}

async function removeTeamMember(membershipId: number): Promise<void> {
  await apiClient.delete(`team/members/${membershipId}`)
}

async function createTeamInvitation(invite: TeamInvite) {
  const { data } = await apiClient.post('team/invitations', invite)
  return teamInvitationSchema.parse(data.data)
}

async function revokeTeamInvitation(invitationId: number): Promise<void> {
  await apiClient.delete(`team/invitations/${invitationId}`)
}

async function acceptTeamInvitation(token: string) {
  const { data } = await apiClient.post('team-invitations/accept', { token })
  return teamMemberSchema.parse(data.data)
}

async function acceptMyTeamInvitation(invitationId: number) {
  const { data } = await apiClient.post(`me/team-invitations/${invitationId}/accept`)
  return teamMemberSchema.parse(data.data)
}

async function declineMyTeamInvitation(invitationId: number): Promise<void> {
  await apiClient.post(`me/team-invitations/${invitationId}/decline`)
}

async function updateTeamPatientAccess(access: TeamPatientAccess) {
  const { data } = await apiClient.patch('team/patient-access', toSnakeCaseKeys(access))
  return teamPatientAccessSchema.parse(data.data)
}

async function scheduleTeamDeletion(teamId: number) {
  const { data } = await apiClient.post(`teams/${teamId}/deletion`)
  return inactiveTeamSchema.parse(data.data)
}

async function cancelTeamDeletion(teamId: number) {
  const { data } = await apiClient.delete(`teams/${teamId}/deletion`)
  return inactiveTeamSchema.parse(data.data)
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
