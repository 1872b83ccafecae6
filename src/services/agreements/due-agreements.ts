import { TEAM_KIND, type CurrentUser } from '@/services/users/records'
import { getBaaCoverage, isBaaBlocking } from './baa-coverage'

// What one person still has to accept. A clinic signs the Business Associate Agreement for all its members:
// pass them through `withClinicBaaCovered` first.

type Agreements = Pick<CurrentUser, 'onboardingCompleted' | 'baaCovered' | 'acceptedCurrentTerms'>

export const withClinicBaaCovered = <User extends Pick<CurrentUser, 'teamKind' | 'baaCovered'>>(
  user: User,
): User => (user.teamKind === TEAM_KIND.clinic ? { ...user, baaCovered: true } : user)

/** No session begins without the agreement, be it the clinic's or one's own. */
export const isCoveredByBaa = (user: CurrentUser, now: Date) =>
  withClinicBaaCovered(user).baaCovered && !isBaaBlocking(getBaaCoverage(user, now))

export const hasEveryAgreement = (user: Agreements) => user.baaCovered && user.acceptedCurrentTerms

export const needsMissingAgreements = (user: Agreements) =>
  !user.onboardingCompleted && !hasEveryAgreement(user)

export const needsBaaAcceptance = (user: Agreements) => user.onboardingCompleted && !user.baaCovered

export const needsTermsAcceptance = (user: Agreements) =>
  user.onboardingCompleted && !user.acceptedCurrentTerms
