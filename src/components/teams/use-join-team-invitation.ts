import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { invitationIssueOf, joinRefusalOf } from '@/services/teams'
import { refreshMe } from '@/services/users'

/** What follows an accepted invitation, wherever it was accepted. */
export function useJoinTeamInvitation() {
  const navigate = useNavigate()
  return {
    /** The frame draws itself from the user's record, so that comes first. */
    finishJoin: async (team: string) => {
      await refreshMe()
      toast.success(t('teams.invitation.joined', { team }))
      await navigate({ to: '/' })
    },
    getJoinErrorMessage,
  }
}

/** Why somebody could not join, or decline; `otherwise` is said when the backend gives no reason. */
function getJoinErrorMessage(
  error: unknown,
  team: string,
  otherwise = t('teams.invitation.refused.generic', { team }),
): string {
  const refusal = joinRefusalOf(error)
  if (refusal) return t(`teams.invitation.refused.${refusal}`, { team })
  const issue = invitationIssueOf(error)
  return issue === 'unknown' ? otherwise : t(`teams.invitation.unavailable.${issue}.title`)
}
