import { toast } from 'sonner'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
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
import { getJoinErrorMessage, useJoinTeam } from './use-join-team-invitation'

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
  const accept = useAcceptMyTeamInvitation({
    onError: (error) => void toast.error(getJoinErrorMessage(error, team)),
  })
  const { join, isJoining, question } = useJoinTeam({ accept: accept.mutateAsync, team })
  const decline = useDeclineMyTeamInvitation({
    onSuccess: () => void toast.success(t('teams.invitation.banner.declined', { team })),
    onError: (error) =>
      void toast.error(getJoinErrorMessage(error, team, t('teams.invitation.banner.declineError', { team }))),
  })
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
            disabled={isJoining}
            isLoading={decline.isPending}
            onDecline={(close) => decline.mutate(invitation.id, { onSettled: close })}
          />
          <JoinTeamButton
            invitation={invitation}
            team={team}
            disabled={decline.isPending}
            isLoading={isJoining}
            onJoin={(close) => void join(invitation.id).then(close)}
          />
          <ActiveSessionConfirmDialog {...question} />
        </>
      }
    />
  )
}
