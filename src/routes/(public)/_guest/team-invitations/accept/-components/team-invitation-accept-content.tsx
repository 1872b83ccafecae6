/*
 * Loads the preview of an invitation by its token and shows a placeholder, a card for an
 * invitation that cannot be used, a retry, or the invitation with its join button. Errors of the
 * preview and of the accepting request go through the same `invitationIssueOf`, so a refusal on
 * joining can replace the whole content just as a failed load can. The order of the early returns
 * matters: a recognised issue gets its card before missing data is taken for a load error.
 */
import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { FormError } from '@/components/kit/forms/form-error'
import { Skeleton } from '@/components/kit/status/skeleton'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { invitationTitle } from '@/components/teams/invitation-title'
import { TeamInvitationChanges } from '@/components/teams/team-invitation-changes'
import { getJoinErrorMessage, useJoinTeam } from '@/components/teams/use-join-team-invitation'
import { t } from '@/i18n'
import {
  invitationIssueOf,
  refusalOfMember,
  teamRoleLabelKey,
  toClinicTeam,
  useAcceptTeamInvitation,
  useTeamInvitationPreview,
} from '@/services/teams'
import { useMe } from '@/services/users'
import { InvitationHeading } from './invitation-heading'
import { InvitationUnavailableCard } from './invitation-unavailable-card'
import { useTrackInvitationViewed } from './use-track-invitation-viewed'

export function TeamInvitationAcceptContent({ token }: { token: string }) {
  const preview = useTeamInvitationPreview(token, { retry: false })
  const me = useMe()
  const accept = useAcceptTeamInvitation()
  const { join, isJoining, question } = useJoinTeam({
    accept: accept.mutateAsync,
    team: preview.data?.teamName ?? '',
  })

  // An invitation can also end while its page is open.
  const issue = invitationIssueOf(preview.error ?? accept.error)
  // Here `unknown` covers both no error and an error without a card of its own. A failed join of
  // the second kind leaves the invitation on screen, with its message under the button.
  const isJoinable = preview.data !== undefined && issue === 'unknown'
  useTrackInvitationViewed(isJoinable ? 'joinable' : null)

  // The card for a wrong account is given the visitor's address, so it waits until `me` has
  // settled.
  const isNamingNobody = issue === 'wrongAccount' && me.isPending
  if (preview.isPending || isNamingNobody) return <Skeleton className="h-80 w-full" />
  if (issue !== 'unknown') return <InvitationUnavailableCard issue={issue} email={me.data?.emailAddress} />
  if (!preview.data) {
    return <InvitationLoadError isRetrying={preview.isFetching} onRetry={() => void preview.refetch()} />
  }

  const { teamName } = preview.data
  // A visitor whose account already yields a team gets the reason and a way home in place of the
  // join button. While a join is running the button stays, even if `me` changes in the meantime.
  const clinic = me.data ? toClinicTeam(me.data) : null
  const refusal = accept.error ? getJoinErrorMessage(accept.error, teamName) : undefined
  return (
    <>
      <InvitationHeading
        badge={t(teamRoleLabelKey(preview.data.role))}
        title={invitationTitle(preview.data, teamName)}
      />
      <TeamInvitationChanges invitation={preview.data} teamName={teamName} />
      <div className="flex flex-col gap-2">
        {clinic && !isJoining ? (
          <>
            <p>{t(`teams.invitation.refused.${refusalOfMember(clinic, teamName)}`, { team: teamName })}</p>
            <Button className="mt-2 self-start" asChild>
              <Link to="/">{t('teams.invitation.unavailable.home')}</Link>
            </Button>
          </>
        ) : (
          <Button size="lg" isLoading={isJoining} onClick={() => void join(token)}>
            {t('teams.invitation.join', { team: teamName })}
          </Button>
        )}
        <FormError role="alert" errorMessage={clinic ? undefined : refusal} />
        <ActiveSessionConfirmDialog {...question} />
      </div>
    </>
  )
}

const InvitationLoadError = ({ isRetrying, onRetry }: { isRetrying: boolean; onRetry: () => void }) => (
  <>
    <p role="alert">{t('teams.invitation.error')}</p>
    <Button size="sm" variant="secondary" isLoading={isRetrying} onClick={onRetry}>
      {t('teams.retry')}
    </Button>
  </>
)
