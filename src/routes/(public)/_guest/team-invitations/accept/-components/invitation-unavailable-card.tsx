import { Link, useLocation } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { ChangeListItem } from '@/components/kit/status/change-list-item'
import { Icons } from '@/components/kit/foundations/icons'
import { SignOutButton } from '@/components/sign-out/sign-out-button'
import { t } from '@/i18n'
import type { TeamInvitationIssue } from '@/services/teams'
import { InvitationHeading } from './invitation-heading'
import { useTrackInvitationViewed } from './use-track-invitation-viewed'

type InvitationUnavailableCardProps = {
  issue: Exclude<TeamInvitationIssue, 'unknown'>
  /** Who is signed in. */
  email?: string
}

export function InvitationUnavailableCard({ issue, email = '' }: InvitationUnavailableCardProps) {
  const isWrongAccount = issue === 'wrongAccount'
  const thisInvitation = useLocation({ select: ({ href }) => href })
  useTrackInvitationViewed('unavailable')
  return (
    <>
      <InvitationHeading
        badge={t(`teams.invitation.unavailable.${issue}.badge`)}
        title={t(`teams.invitation.unavailable.${issue}.title`)}
      />
      <ul className="flex flex-col gap-4">
        <ChangeListItem icon={Icons.MailX}>
          {t(`teams.invitation.unavailable.${issue}.body`, { email })}
        </ChangeListItem>
        <ChangeListItem icon={Icons.Building2}>{t('teams.invitation.unavailable.ownTeam')}</ChangeListItem>
      </ul>
      <div className="flex flex-wrap gap-3">
        {isWrongAccount && (
          <SignOutButton wayBack={thisInvitation}>{t('teams.invitation.unavailable.signOut')}</SignOutButton>
        )}
        <Button variant={isWrongAccount ? 'tertiary' : 'primary'} asChild>
          <Link to="/">{t('teams.invitation.unavailable.home')}</Link>
        </Button>
      </div>
    </>
  )
}
