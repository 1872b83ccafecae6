import { t } from '@/i18n'
import { teamRoleWithArticleKey, type MyTeamInvitation } from '@/services/teams/records'

/** Who invites to which team, and as what. */
export function invitationTitle(
  { invitedByName: inviter, role }: Pick<MyTeamInvitation, 'invitedByName' | 'role'>,
  team: string,
) {
  const joining = { team, role: t(teamRoleWithArticleKey(role)) }
  return inviter
    ? t('teams.invitation.title', { ...joining, inviter })
    : t('teams.invitation.titleNoInviter', joining)
}
