import { isSettingsOnlyPath } from '@/components/navigation/settings-pages'
import {
  ACCESS_RESTRICTED_PATH,
  getBaaCoverage,
  isAccessRestrictedPath,
  isBaaBlocking,
  isPageOfRecordedVisit,
} from '@/services/agreements'
import { isSettingsOnlyRole, PROFILE_SETTINGS_PATH, toClinicTeam } from '@/services/teams/records'
import type { CurrentUser } from '@/services/users'

interface Moment {
  /** When the user was last heard of: guard and open page have to agree, or they send each other back for ever. */
  knownAt: number
  /** An agreement that runs out closes nothing before the session has ended. */
  isInSession: boolean
}

/** Where the user is sent from a path that is closed to them; undefined when it is open. */
export function pathInsteadOf(path: string, user: CurrentUser, { knownAt, isInSession }: Moment) {
  if (isBaaBlocking(getBaaCoverage(user, new Date(knownAt)))) {
    const isOpen = isInSession || isPageOfRecordedVisit(path) || isAccessRestrictedPath(path)
    return isOpen ? undefined : ACCESS_RESTRICTED_PATH
  }
  if (isAccessRestrictedPath(path)) return '/'
  const worksOnlyInSettings = isSettingsOnlyRole(toClinicTeam(user)?.role)
  return worksOnlyInSettings && !isSettingsOnlyPath(path) ? PROFILE_SETTINGS_PATH : undefined
}
