import { t } from '@/i18n'
import { canManageTemplates, isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'

export type TeamAccess = { canManage: boolean; currentUserId: number; teamName: string }

/** What the templates of a clinic are to the user. None for who works alone or only sees the settings. */
export function useTeamAccess(): TeamAccess | null {
  const { data: team } = useClinicTeam()
  const { data: currentUserId } = useMe({ select: ({ id }) => id })
  if (!team || currentUserId === undefined || isSettingsOnlyRole(team.role)) return null
  return {
    canManage: canManageTemplates(team.role),
    currentUserId,
    teamName: team.name ?? t('teams.paymentFailed.fallbackTeam'),
  }
}
