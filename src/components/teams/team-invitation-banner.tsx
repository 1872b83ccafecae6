import { toast } from 'sonner'
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import {
  sortInvitationsByExpiry,
  useAcceptMyTeamInvitation,
  useDeclineMyTeamInvitation,
  useMyTeamInvitations,
  type MyTeamInvitation,
} from '@/services/teams'
import { DeclineInvitationButton, JoinTeamButton } from './invitation-buttons'
import { invitationTitle } from './invitation-title'
import { useJoinTeamInvitation } from './use-join-team-invitation'

/** One invitation at a time, the one with the most time left; the next follows once it is answered. */
export function TeamInvitationBannerSlot({ className }: { className: string }) {
  const { data: invitations = [] } = useMyTeamInvitations()
  const [invitation, ...others] = sortInvitationsByExpiry(invitations)
  if (!invitation) return null
  return (
    <TeamInvitationBanner
      key={invitation.id}
      invitation={invitation}
      moreCount={others.length}
      className={className}
    />
  )
}

type TeamInvitationBannerProps = { invitation: MyTeamInvitation; moreCount: number; className: string }

function TeamInvitationBanner({ invitation, moreCount, className }: TeamInvitationBannerProps) {
  const team = invitation.teamName ?? t('teams.invitation.banner.fallbackTeam')
  const { join, decline } = useInvitationAnswers(team)
  const expires = t('teams.invitation.banner.expires', { date: formatDate(invitation.expiresAt) })
  const more = moreCount > 0 && t('teams.invitation.banner.more', { count: moreCount })
  return (
    <Banner
      variant="info"
      icon={Icons.Mail}
      title={invitationTitle(invitation, team)}
      description={more ? `${expires} ${more}` : expires}
      className={className}
      actions={
        <>
          <DeclineInvitationButton
            team={team}
            disabled={join.isPending}
            isLoading={decline.isPending}
            onDecline={(close) => decline.mutate(invitation.id, { onSettled: close })}
          />
          <JoinTeamButton
            invitation={invitation}
            team={team}
            disabled={decline.isPending}
            isLoading={join.isPending}
            onJoin={(close) => join.mutate(invitation.id, { onSettled: close })}
          />
        </>
      }
    />
  )
}

function useInvitationAnswers(team: string) {
  const { finishJoin, getJoinErrorMessage } = useJoinTeamInvitation()
  const join = useAcceptMyTeamInvitation({
    onSuccess: () => void finishJoin(team),
    onError: (error) => void toast.error(getJoinErrorMessage(error, team)),
  })
  const decline = useDeclineMyTeamInvitation({
    onSuccess: () => void toast.success(t('teams.invitation.banner.declined', { team })),
    onError: (error) =>
      void toast.error(getJoinErrorMessage(error, team, t('teams.invitation.banner.declineError', { team }))),
  })
  return { join, decline }
}
