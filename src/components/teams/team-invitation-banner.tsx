import type { ComponentProps } from 'react'
import { toast } from 'sonner'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import {
  useAcceptableInvitations,
  useAcceptMyTeamInvitation,
  useDeclineMyTeamInvitation,
  type MyTeamInvitation,
} from '@/services/teams'
import { DeclineInvitationButton, JoinTeamButton } from './invitation-buttons'
import { invitationTitle } from './invitation-title'
import { getJoinErrorMessage, useJoinTeam } from './use-join-team-invitation'

type BannerLook = Pick<ComponentProps<typeof Banner>, 'placement' | 'className'>

/** One invitation at a time, the one with the most time left; the next follows once it is answered. */
export function TeamInvitationBannerSlot(look: BannerLook) {
  const [invitation, ...others] = useAcceptableInvitations()
  if (!invitation) return null
  return (
    <TeamInvitationBanner key={invitation.id} invitation={invitation} moreCount={others.length} {...look} />
  )
}

type TeamInvitationBannerProps = BannerLook & { invitation: MyTeamInvitation; moreCount: number }

function TeamInvitationBanner({ invitation, moreCount, ...look }: TeamInvitationBannerProps) {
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
      {...look}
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
