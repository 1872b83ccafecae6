import { Navigate, useLocation } from '@tanstack/react-router'
import { useMe } from '@/services/users'
import { pathInsteadOf } from '../open-paths'

/**
 * The guard looks when a page opens; the user's agreement or role may change while it is open. Somebody who comes
 * back to the window finds what is theirs by now.
 */
export function ClosedPathRedirect() {
  const path = useLocation({ select: ({ pathname }) => pathname })
  const { data: user } = useMe({ refetchOnWindowFocus: 'always' })
  const to = user && pathInsteadOf(path, user)
  return to ? <Navigate to={to} replace /> : null
}
