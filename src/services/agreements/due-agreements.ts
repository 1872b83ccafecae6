import { TEAM_KIND, type CurrentUser } from '@/services/users/records'

// What one person still has to accept. A clinic signs the Business Associate Agreement for all its members:
// pass them through `withClinicBaaCovered` first.

type Agreements = Pick<CurrentUser, 'onboardingCompleted' | 'baaCovered' | 'acceptedCurrentTerms'>

export const withClinicBaaCovered = <User extends Pick<CurrentUser, 'teamKind' | 'baaCovered'>>(
  user: User,
): User => (user.teamKind === TEAM_KIND.clinic ? { ...user, baaCovered: true } : user)

export const hasEveryAgreement = (user: Agreements) => user.baaCovered && user.acceptedCurrentTerms

export const needsMissingAgreements = (user: Agreements) =>
  !user.onboardingCompleted && !hasEveryAgreement(user)

export const needsBaaAcceptance = (user: Agreements) => user.onboardingCompleted && !user.baaCovered

export const needsTermsAcceptance = (user: Agreements) =>
  user.onboardingCompleted && !user.acceptedCurrentTerms
