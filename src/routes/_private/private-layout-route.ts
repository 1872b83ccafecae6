import { createRoute } from '@tanstack/react-router'
import { rootRoute } from '@/routes/root'
import { PrivateLayout } from './-components/private-layout'
import { PrivatePending } from './-components/private-pending'
import { rememberSession, requirePrivateSession } from './require-private-session'

export const PrivateLayoutRoute = createRoute({
  getParentRoute: () => rootRoute,
  id: '/_private',
  beforeLoad: async ({ location, cause }) => {
    await requirePrivateSession(location)
    if (cause === 'enter') rememberSession()
  },
  component: PrivateLayout,
  pendingComponent: PrivatePending,
  pendingMs: 300,
})
