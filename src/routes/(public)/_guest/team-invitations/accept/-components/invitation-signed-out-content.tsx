import { Link, useLocation } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import { invitationIssueOf, useTeamInvitationInvitee } from '@/services/teams'
import { InvitationHeading } from './invitation-heading'
import { InvitationUnavailableCard } from './invitation-unavailable-card'
import { useTrackInvitationViewed } from './use-track-invitation-viewed'

/** Nobody makes an account for an invitation that has ended. When the backend can't say so, they may try. */
export function InvitationSignedOutContent({ token }: { token: string }) {
  const { error, isLoading } = useTeamInvitationInvitee(token, { retry: false })
  if (isLoading) return <Skeleton className="h-80 w-full" />
  const issue = invitationIssueOf(error)
  return issue === 'unknown' ? <InvitationSignedOutCard /> : <InvitationUnavailableCard issue={issue} />
}

/** After signing in or up the visitor comes back to the same invitation. */
function InvitationSignedOutCard() {
  const redirect = useLocation({ select: ({ href }) => href })
  useTrackInvitationViewed('signed_out')
  return (
    <>
      <InvitationHeading
        badge={t('teams.invitation.signedOut.badge')}
        title={t('teams.invitation.signedOut.title')}
      />
      <p className="text-lg text-base-foreground-muted">{t('teams.invitation.signedOut.body')}</p>
      <div className="flex flex-wrap gap-3">
        <Button size="lg" asChild>
          <Link to="/login" search={{ redirect }}>
            {t('teams.invitation.signedOut.signIn')}
          </Link>
        </Button>
        <Button size="lg" variant="secondary" asChild>
          <Link to="/register" search={{ redirect }}>
            {t('teams.invitation.signedOut.createAccount')}
          </Link>
        </Button>
      </div>
    </>
  )
}
