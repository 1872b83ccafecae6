import { createRoute } from '@tanstack/react-router'
import { leaveTagManagerBehind } from '@/routes/guests-tag-manager'
import { screen } from '@/routes/load-screens'
import { rootRoute } from '@/routes/root'
import { PrivatePending } from './-components/private-pending'
import { rememberSession, requirePrivateSession } from './require-private-session'

export const PrivateLayoutRoute = createRoute({
  getParentRoute: () => rootRoute,
  id: '/_private',
  beforeLoad: async ({ location, cause, abortController }) => {
    await requirePrivateSession(location, abortController.signal)
    if (cause !== 'enter') return
    rememberSession()
    await leaveTagManagerBehind(location.href)
  },
  component: screen('PrivateLayout'),
  pendingComponent: PrivatePending,
  pendingMs: 300,
})
