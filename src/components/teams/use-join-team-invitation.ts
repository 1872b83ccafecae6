import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { mayLeavePage } from '@/components/unfinished-work/leave-question'
import { t } from '@/i18n'
import { invitationIssueOf, joinRefusalOf } from '@/services/teams'
import { refreshMe } from '@/services/users'
import { useChangeWorkspace } from '@/services/workspace'

interface Join<Invitation> {
  /** Says itself why it failed. */
  accept: (invitation: Invitation) => Promise<unknown>
  team: string
}

/** The one way into a clinic, from the banner and from the mail. Draw an `ActiveSessionConfirmDialog` with `question`. */
export function useJoinTeam<Invitation>({ accept, team }: Join<Invitation>) {
  const navigate = useNavigate()
  const { changeWorkspace, isChanging, activeSessionConfirm } = useChangeWorkspace(
    async (invitation: Invitation) => {
      const hasJoined = await accept(invitation).then(
        () => true,
        () => false,
      )
      if (!hasJoined) return
      // The frame draws itself from the user's record, so that comes first.
      await refreshMe()
      toast.success(t('teams.invitation.joined', { team }))
      await navigate({ to: '/', ignoreBlocker: true })
    },
  )
  return {
    isJoining: isChanging,
    question: activeSessionConfirm,
    join: async (invitation: Invitation) => {
      if (await mayLeavePage()) await changeWorkspace(invitation)
    },
  }
}

/** Why somebody could not join, or decline; `otherwise` is said when the backend gives no reason. */
export function getJoinErrorMessage(
  error: unknown,
  team: string,
  otherwise = t('teams.invitation.refused.generic', { team }),
): string {
  const refusal = joinRefusalOf(error)
  if (refusal) return t(`teams.invitation.refused.${refusal}`, { team })
  const issue = invitationIssueOf(error)
  return issue === 'unknown' ? otherwise : t(`teams.invitation.unavailable.${issue}.title`)
}
