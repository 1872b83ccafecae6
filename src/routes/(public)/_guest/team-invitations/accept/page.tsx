import { useQuery } from '@tanstack/react-query'
import { useSearch } from '@tanstack/react-router'
import { TeamShowcaseLayout } from '@/components/teams/team-showcase-layout'
import { t } from '@/i18n'
import { useIsAuthenticated } from '@/services/auth'
import { teamQueries } from '@/services/teams'
import { InvitationSignedOutContent } from './-components/invitation-signed-out-content'
import { InvitationUnavailableCard } from './-components/invitation-unavailable-card'
import { TeamInvitationAcceptContent } from './-components/team-invitation-accept-content'

/** The mailed invitation to a clinic team, for visitors who are signed in and for those who are not. */
export function TeamInvitationPage() {
  const { token } = useSearch({ from: '/(public)/_guest/team-invitations/accept' })
  const isSignedIn = useIsAuthenticated()
  // Follows what the content below loads, to name the team in the picture beside it.
  const preview = useQuery({ ...teamQueries.invitationPreview(token ?? ''), enabled: false })
  return (
    <main className="wrap-anywhere">
      <TeamShowcaseLayout teamName={preview.data?.teamName ?? t('teams.invitation.signedOut.badge')}>
        {!token ? (
          <InvitationUnavailableCard issue="notFound" />
        ) : isSignedIn ? (
          <TeamInvitationAcceptContent token={token} />
        ) : (
          <InvitationSignedOutContent token={token} />
        )}
      </TeamShowcaseLayout>
    </main>
  )
}
