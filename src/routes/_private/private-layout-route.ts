import { createRoute } from '@tanstack/react-router'
import { rootRoute } from '@/routes/root'
import { PrivateLayout } from './-components/private-layout'
import { PrivatePending } from './-components/private-pending'
import { requirePrivateSession } from './require-private-session'

export const PrivateLayoutRoute = createRoute({
  getParentRoute: () => rootRoute,
  id: '/_private',
  beforeLoad: ({ location }) => requirePrivateSession(location),
  component: PrivateLayout,
  pendingComponent: PrivatePending,
})
