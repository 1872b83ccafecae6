import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import { BAA_COVERAGE, getBaaCoverage } from '@/services/agreements'
import { useMe } from '@/services/users'
import { BaaOverdueMemberPage, BaaOverdueOwnerPage } from './-components/baa-overdue'

/** The only page for a clinic whose agreement is overdue. */
export function AccessRestrictedPage() {
  const { data: user } = useMe()
  const teamName = user?.teamName ?? t('teams.paymentFailed.fallbackTeam')
  switch (getBaaCoverage(user)) {
    case BAA_COVERAGE.ownerMustSign:
      return <BaaOverdueOwnerPage teamName={teamName} />
    case BAA_COVERAGE.waitingForOwner:
      return <BaaOverdueMemberPage teamName={teamName} />
    case BAA_COVERAGE.notInClinic:
    case BAA_COVERAGE.covered:
    case BAA_COVERAGE.ownerMustSignSoon: // about to leave this page
      return <Skeleton className="m-4 grow" />
  }
}
