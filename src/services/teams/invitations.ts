import type { TeamRole } from '@/services/users'
import type { MyTeamInvitation } from './team'

export const TEAM_INVITATION_ACCEPT_PATH = '/team-invitations/accept'

export const isTeamInvitationPath = (path: string) => path.startsWith(TEAM_INVITATION_ACCEPT_PATH)

/** The invitation behind a page that waits for a sign-in, so that sign-up can ask whom it was sent to. */
export function invitationTokenFromRedirect(
  target: { to: string; search?: Record<string, unknown> } | null | undefined,
): string | undefined {
  if (!target || !isTeamInvitationPath(target.to)) return undefined
  const token = target.search?.['token']
  return typeof token === 'string' || typeof token === 'number' ? String(token) : undefined
}

export const hasInvitationEmail = (row: { email: string; role: TeamRole }) => row.email.trim() !== ''

/** Joining pauses the personal workspace: worth a question when it holds patients. */
export const invitationHasChanges = (invitation: Pick<MyTeamInvitation, 'individualPatientsCount'>) =>
  invitation.individualPatientsCount > 0

export const sortInvitationsByExpiry = <T extends { expiresAt: string }>(invitations: readonly T[]): T[] =>
  invitations.toSorted((a, b) => Date.parse(b.expiresAt) - Date.parse(a.expiresAt))
