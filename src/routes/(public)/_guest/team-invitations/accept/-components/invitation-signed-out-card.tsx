import { Link, useLocation } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { InvitationHeading } from './invitation-heading'
import { useTrackInvitationViewed } from './use-track-invitation-viewed'

/** After signing in or up the visitor comes back to the same invitation. */
export function InvitationSignedOutCard() {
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
