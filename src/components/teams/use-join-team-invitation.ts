import { useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { invitationIssueOf, joinRefusalOf, whyNotAcceptable, type InvitationObstacle } from '@/services/teams'
import { mayLeavePage } from '@/services/unfinished-work'
import { refreshMe } from '@/services/users'
import { useChangeWorkspace } from '@/services/workspace'

interface Join<Invitation> {
  /** Says itself why it failed. */
  accept: (invitation: Invitation) => Promise<unknown>
  team: string
}

/** The one way into a clinic, from the banner and from the mail. Draw an `ActiveSessionConfirmDialog` with `question`. */
export function useJoinTeam<Invitation extends number | string>({ accept, team }: Join<Invitation>) {
  const navigate = useNavigate()
  const [isChecking, setChecking] = useState(false)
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
    isJoining: isChecking || isChanging,
    question: activeSessionConfirm,
    join: async (invitation: Invitation) => {
      setChecking(true)
      const obstacle = await whyNotAcceptable(invitation, team)
      setChecking(false)
      if (obstacle) toast.error(obstacleText(obstacle, team))
      else if (await mayLeavePage()) await changeWorkspace(invitation)
    },
  }
}

/** Why somebody could not join, or decline; `otherwise` is said when the backend gives no reason. */
export const getJoinErrorMessage = (error: unknown, team: string, otherwise?: string) =>
  obstacleText(joinRefusalOf(error) ?? invitationIssueOf(error), team, otherwise)

function obstacleText(
  obstacle: InvitationObstacle,
  team: string,
  otherwise = t('teams.invitation.refused.generic', { team }),
): string {
  if (obstacle === 'alreadyInClinicTeam' || obstacle === 'alreadyInThisTeam')
    return t(`teams.invitation.refused.${obstacle}`, { team })
  return obstacle === 'unknown' ? otherwise : t(`teams.invitation.unavailable.${obstacle}.title`)
}
