import { TEAM_KIND, TEAM_ROLE, type CurrentUser } from '@/services/users/records'

/** How the Business Associate Agreement of a clinic stands, as one of its members meets it. */
export const BAA_COVERAGE = {
  notInClinic: 'notInClinic',
  covered: 'covered',
  ownerMustSignSoon: 'ownerMustSignSoon',
  ownerMustSign: 'ownerMustSign',
  waitingForOwner: 'waitingForOwner',
} as const
export type BaaCoverage = (typeof BAA_COVERAGE)[keyof typeof BAA_COVERAGE]

type ClinicMember = Pick<CurrentUser, 'teamKind' | 'teamRole' | 'baaCovered' | 'baaReacceptBy'>

export function getBaaCoverage(user: ClinicMember | undefined, now = new Date()): BaaCoverage {
  if (user?.teamKind !== TEAM_KIND.clinic) return BAA_COVERAGE.notInClinic
  const isOwner = user.teamRole === TEAM_ROLE.owner
  if (!user.baaCovered || hasPassed(user.baaReacceptBy, now)) {
    return isOwner ? BAA_COVERAGE.ownerMustSign : BAA_COVERAGE.waitingForOwner
  }
  return isOwner && user.baaReacceptBy ? BAA_COVERAGE.ownerMustSignSoon : BAA_COVERAGE.covered
}

/** The last day to sign still counts, to its end in UTC. */
const hasPassed = (lastDay: string | null, now: Date) =>
  lastDay !== null && now.toISOString().slice(0, 10) > lastDay.slice(0, 10)

/** Nobody of the clinic may use the application then: see `ACCESS_RESTRICTED_PATH`. */
export const isBaaBlocking = (coverage: BaaCoverage) =>
  coverage === BAA_COVERAGE.ownerMustSign || coverage === BAA_COVERAGE.waitingForOwner

/** The only page that is open to the members of a clinic whose agreement is overdue. */
export const ACCESS_RESTRICTED_PATH = '/access-restricted'
export const isAccessRestrictedPath = (path: string) => path.startsWith(ACCESS_RESTRICTED_PATH)
