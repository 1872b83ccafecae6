import { redirect } from '@tanstack/react-router'
import { getClientKind } from '@/config/backend/api'
import { getAuthStoreState } from '@/services/auth'
import { isTeamInvitationPath } from '@/services/teams/records'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { parseRedirectTarget } from '@/routes/redirect-target'

/** These end one session to open another, so they are for signed-in visitors too. */
const HANDOFF_PATHS = ['/auth/sorvanta/handoff', '/auth/quillmere/handoff']

/** Sends whoever is signed in on to where they wanted to go. */
export function guardGuestPages({ pathname }: { pathname: string }, search: { redirect?: string }) {
  if (!getAuthStoreState().isAuthenticated) return
  if (isTeamInvitationPath(pathname) || HANDOFF_PATHS.some((path) => pathname.startsWith(path))) return
  // The desktop application opened this page in the browser, to take the browser's session over.
  if (!IS_DESKTOP_APP && getClientKind() === 'desktop') return
  throw redirect(parseRedirectTarget(search.redirect) ?? { to: '/' })
}
