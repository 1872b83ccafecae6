import { redirect, type ParsedLocation } from '@tanstack/react-router'
import { isMaintenanceError } from '@/config/api'
import { clearSignedIn, getAuthStoreState, markSignedIn, resetAnalyticsIfSignedIn } from '@/services/auth'
import { isSettingsOnlyPath, isSettingsOnlyRole, PROFILE_SETTINGS_PATH, toClinicTeam } from '@/services/teams'
import { IS_DESKTOP_APP, isAuxRenderer } from '@/utils/client-environment'
import { loadMe } from './signed-in-user'

type Location = Pick<ParsedLocation, 'pathname' | 'href'>

/** Lets a signed-in user in, to the pages that are open to them. */
export async function requirePrivateSession(location: Location) {
  // Overlay windows show no page, and leave signing out to the main window.
  if (isAuxRenderer()) return
  if (IS_DESKTOP_APP && !getAuthStoreState().isAuthenticated) throw toLogin(location)

  const user = await loadMe().catch((error: unknown) => {
    // The maintenance screen takes over; afterwards the guards run again.
    if (isMaintenanceError(error)) throw error
    return null
  })
  if (!user) {
    resetAnalyticsIfSignedIn()
    clearSignedIn()
    throw toLogin(location)
  }
  // The session outlives the page's own memory of it, for example when a browser clears its storage.
  if (!getAuthStoreState().isAuthenticated) markSignedIn()

  const { pathname } = location
  if (isSettingsOnlyRole(toClinicTeam(user)?.role) && !isSettingsOnlyPath(pathname)) {
    throw redirect({ to: PROFILE_SETTINGS_PATH, replace: true })
  }
}

const toLogin = ({ href }: Location) => redirect({ to: '/login', search: { redirect: href } })
