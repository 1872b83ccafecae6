/*
 * Shows a warning with the last day for signing and a button that opens the review dialog. The
 * current user supplies the team's name and the date; the raw date goes on to TeamBaaReviewDialog,
 * which formats it for itself.
 */
import { Banner } from '@/components/kit/status/banner'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { formatSignByDay } from './sign-by-day'
import { BAA_COVERAGE, getBaaCoverage } from '@/services/agreements'
import { useMe } from '@/services/users'
import { TeamBaaReviewDialog } from './team-baa-review-dialog'

/** Reminds an owner of the clinic's new agreement while it still can be signed in time. */
export function TeamBaaBanner() {
  const { data: user } = useMe()
  // Also covers the time before the user has loaded. Past this line the date is known to be there,
  // which the title and the dialog rely on.
  if (!user?.baaReacceptBy || getBaaCoverage(user) !== BAA_COVERAGE.ownerMustSignSoon) return null
  const team = user.teamName ?? t('teams.paymentFailed.fallbackTeam')
  return (
    <Banner
      variant="warning"
      icon={Icons.FileText}
      title={t('teams.baaUpdate.banner.title', { team, date: formatSignByDay(user.baaReacceptBy) })}
      description={t('teams.baaUpdate.banner.description')}
      actions={<TeamBaaReviewDialog signBy={user.baaReacceptBy} teamName={team} />}
    />
  )
}
