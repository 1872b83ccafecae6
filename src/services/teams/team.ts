import { z } from 'zod'
import { unread } from '@/config/backend/answers'
import { TEAM_ROLE, teamKindSchema, teamRoleSchema } from '@/services/users/records'

export const teamSchema = z.object({
  name: z.string().nullable(),
  ...unread({ id: z.number(), kind: teamKindSchema, createdAt: z.string() }),
})
export type Team = z.infer<typeof teamSchema>

export const teamMemberSchema = z.object({
  /** Identity of the membership; the person is `userId`. */
  id: z.number(),
  userId: z.number(),
  name: z.string().nullish(),
  email: z.string().nullish(),
  /** Nobody who can open the clinic's records may be missing from the list. */
  role: teamRoleSchema.catch(TEAM_ROLE.clinician),
  joinedAt: z.string(),
})
export type TeamMember = z.infer<typeof teamMemberSchema>

/** An invitation that the user's team has sent. */
export const teamInvitationSchema = z.object({
  id: z.number(),
  email: z.string(),
  role: teamRoleSchema,
  invitedByName: z.string().nullish(),
  expiresAt: z.string(),
  acceptedBy: z.object({ name: z.string(), email: z.string() }).nullish(),
  ...unread({ createdAt: z.string() }),
})
export type TeamInvitation = z.infer<typeof teamInvitationSchema>

/** An invitation addressed to the signed-in user. */
export const myTeamInvitationSchema = z.object({
  id: z.number(),
  teamName: z.string().nullish(),
  role: teamRoleSchema,
  invitedByName: z.string().nullish(),
  expiresAt: z.string(),
  /** Patients of the user's own workspace, which pauses while they are in the team. */
  individualPatientsCount: z.int().nonnegative(),
})
export type MyTeamInvitation = z.infer<typeof myTeamInvitationSchema>

/** An invitation seen through its mailed link. */
export const teamInvitationPreviewSchema = z.object({
  teamName: z.string(),
  role: teamRoleSchema,
  invitedByName: z.string().nullable(),
  individualPatientsCount: z.int().nonnegative(),
  ...unread({ expiresAt: z.string() }),
})
export type TeamInvitationPreview = z.infer<typeof teamInvitationPreviewSchema>

export const teamInvitationInviteeSchema = z.object({ email: z.string() })
export type TeamInvitationInvitee = z.infer<typeof teamInvitationInviteeSchema>

/** A former clinic of the user that has ended. */
export const inactiveTeamSchema = z.object({
  id: z.number(),
  name: z.string().nullable(),
  endedAt: z.string().nullable(),
  deletesAt: z.string().nullable(),
  ...unread({ deletionScheduledAt: z.string().nullable() }),
})
export type InactiveTeam = z.infer<typeof inactiveTeamSchema>

export const teamPatientAccessSchema = z.object({ cliniciansSeeEveryPatient: z.boolean() })
export type TeamPatientAccess = z.infer<typeof teamPatientAccessSchema>

export type TeamInvite = Pick<TeamInvitation, 'email' | 'role'>
