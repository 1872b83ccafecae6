import { apiErrorCode } from '@/config/backend/api-error-code'

/** Why an invitation cannot be used. */
export const TEAM_INVITATION_ISSUE = {
  expired: 'expired',
  revoked: 'revoked',
  declined: 'declined',
  used: 'used',
  wrongAccount: 'wrongAccount',
  notFound: 'notFound',
  unknown: 'unknown',
} as const
export type TeamInvitationIssue = keyof typeof TEAM_INVITATION_ISSUE

/** Why someone with a valid invitation cannot join. */
export const TEAM_JOIN_REFUSAL = {
  alreadyInClinicTeam: 'alreadyInClinicTeam',
  alreadyInThisTeam: 'alreadyInThisTeam',
} as const
export type TeamJoinRefusal = keyof typeof TEAM_JOIN_REFUSAL

/** Why an invitation was not sent. */
export const INVITATION_SEND_FAILURE = { alreadyMember: 'alreadyMember', other: 'other' } as const
export type InvitationSendFailure = keyof typeof INVITATION_SEND_FAILURE

const ISSUE_BY_CODE = new Map<string | null, TeamInvitationIssue>([
  ['team_invitation_expired', TEAM_INVITATION_ISSUE.expired],
  ['team_invitation_revoked', TEAM_INVITATION_ISSUE.revoked],
  ['team_invitation_declined', TEAM_INVITATION_ISSUE.declined],
  ['team_invitation_already_accepted', TEAM_INVITATION_ISSUE.used],
  ['team_invitation_not_pending', TEAM_INVITATION_ISSUE.used],
  ['team_invitation_email_mismatch', TEAM_INVITATION_ISSUE.wrongAccount],
  ['team_invitation_not_found', TEAM_INVITATION_ISSUE.notFound],
])

export const invitationIssueOf = (error: unknown): TeamInvitationIssue =>
  ISSUE_BY_CODE.get(apiErrorCode(error)) ?? TEAM_INVITATION_ISSUE.unknown

export const joinRefusalOf = (error: unknown): TeamJoinRefusal | null =>
  apiErrorCode(error) === 'already_in_clinic_team' ? TEAM_JOIN_REFUSAL.alreadyInClinicTeam : null

export const invitationSendFailureOf = (error: unknown): InvitationSendFailure =>
  apiErrorCode(error) === 'already_team_member'
    ? INVITATION_SEND_FAILURE.alreadyMember
    : INVITATION_SEND_FAILURE.other
