/*
 * Defines the public routes as direct children of the root route and validates their queries
 * before a page reads them. Guards in `beforeLoad` send visitors to the start page while the
 * calendar or the connectors are switched off. Apart from the landing page, the components are
 * given by name through `screen`, so a renamed page has to be renamed here too.
 */
import { createRoute, redirect } from '@tanstack/react-router'
import { z } from 'zod'
import { env } from '@/config/environment/env'
import { screen } from '@/routes/load-screens'
import { rootRoute } from '@/routes/root'
import { dropped } from '@/routes/search-params'
import { LandingPage } from './landing/page'

/** Pages for everybody, signed in or not: other sites and the system browser's consent pages lead here. */

const getParentRoute = () => rootRoute

/**
 * Shared by the calendar and connector pages that a consent leads to; both treat only `desktop`
 * specially.
 */
const client = dropped(z.enum(['web', 'desktop']))

/**
 * The thrown redirect ends the navigation here, so the page behind the route is not drawn.
 */
function requireConnectors() {
  if (!env.CONNECTORS_ENABLED) throw redirect({ to: '/' })
}

const publicLandingPageRoute = createRoute({
  getParentRoute,
  path: '/landing',
  component: LandingPage,
})

const publicConnectContinuePageRoute = createRoute({
  getParentRoute,
  path: '/connect/continue',
  validateSearch: z.object({ return_to: dropped(z.string()), reauth: dropped(z.string()) }),
  component: screen('ConnectContinuePage'),
})

/**
 * `default` covers a missing status and `catch` an unknown one, so `status=foo` becomes `error`
 * and the page reads one of three values.
 */
const publicIntegrationsGoogleCalendarCompletePageRoute = createRoute({
  getParentRoute,
  path: '/integrations/google-calendar/complete',
  validateSearch: z.object({
    claim: dropped(z.string()),
    client,
    status: z.enum(['connected', 'denied', 'error']).default('error').catch('error'),
  }),
  beforeLoad: () => {
    if (!env.GOOGLE_CALENDAR_ENABLED) throw redirect({ to: '/' })
  },
  component: screen('CalendarResultPage'),
})

/**
 * `$connector` is free text at this point; the page itself checks it against the connector schema.
 */
const publicIntegrationsConnectorsConnectorCompletePageRoute = createRoute({
  getParentRoute,
  path: '/integrations/connectors/$connector/complete',
  validateSearch: z.object({ client, state: dropped(z.string()) }),
  beforeLoad: requireConnectors,
  component: screen('ConnectorResultPage'),
})

const publicIntegrationsConnectorsGoogle_drivePickPageRoute = createRoute({
  getParentRoute,
  path: '/integrations/connectors/google_drive/pick',
  validateSearch: z.object({ code: dropped(z.string()), request: dropped(z.string()) }),
  beforeLoad: requireConnectors,
  component: screen('DrivePickPage'),
})

export const publicRoutes = {
  publicLandingPageRoute,
  publicConnectContinuePageRoute,
  publicIntegrationsGoogleCalendarCompletePageRoute,
  publicIntegrationsConnectorsConnectorCompletePageRoute,
  publicIntegrationsConnectorsGoogle_drivePickPageRoute,
}
