import { createRoute, redirect } from '@tanstack/react-router'
import { z } from 'zod'
import { settingsPathInsteadOf } from '@/components/navigation/settings-pages'
import { isMobileViewport } from '@/hooks/use-is-mobile'
import { screen } from '@/routes/load-screens'
import { PrivateLayoutRoute } from '@/routes/_private/private-layout-route'
import { loadMe } from '@/routes/_private/signed-in-user'
import { dropped } from '@/routes/search-params'
import { connectorSchema } from '@/services/connectors/records'
import { PROFILE_SETTINGS_PATH } from '@/services/teams/records'

const PrivateSettingsLayoutRoute = createRoute({
  getParentRoute: () => PrivateLayoutRoute,
  path: '/settings',
  beforeLoad: async ({ location }) => {
    const to = settingsPathInsteadOf(location.pathname, await loadMe())
    if (to) throw redirect({ to })
  },
  component: screen('SettingsLayout'),
})

const getParentRoute = () => PrivateSettingsLayoutRoute

/** Settings once were tabs of one page, and links to those tabs are still about. */
const PATH_BY_TAB = {
  profile: '/settings/profile',
  appearance: '/settings/general',
  notifications: '/settings/notifications',
  dictate: '/settings/dictate',
} as const

const PrivateSettingsPageRoute = createRoute({
  getParentRoute,
  path: '/',
  validateSearch: z.object({ tab: z.enum(['profile', 'appearance', 'notifications', 'dictate']).optional() }),
  beforeLoad: ({ search: { tab } }) => {
    if (tab) throw redirect({ to: PATH_BY_TAB[tab] })
    // A narrow window shows the menu on a page of its own.
    if (!isMobileViewport()) throw redirect({ to: PROFILE_SETTINGS_PATH })
  },
  component: screen('SettingsPage'),
})

const PrivateSettingsCalendarPageRoute = createRoute({
  getParentRoute,
  path: '/calendar',
  component: screen('CalendarSettingsPage'),
})

const PrivateSettingsConnectionsPageRoute = createRoute({
  getParentRoute,
  path: '/connections',
  validateSearch: z.object({ connector: dropped(connectorSchema) }),
  component: screen('ConnectionsPage'),
})

const PrivateSettingsDictatePageRoute = createRoute({
  getParentRoute,
  path: '/dictate',
  component: screen('DictateSettingsPage'),
})

const PrivateSettingsGeneralPageRoute = createRoute({
  getParentRoute,
  path: '/general',
  component: screen('GeneralSettingsPage'),
})

const PrivateSettingsMcpPageRoute = createRoute({
  getParentRoute,
  path: '/mcp',
  component: screen('AssistantClientsPage'),
})

const PrivateSettingsNotificationsPageRoute = createRoute({
  getParentRoute,
  path: '/notifications',
  component: screen('NotificationSettingsPage'),
})

const PrivateSettingsProfilePageRoute = createRoute({
  getParentRoute,
  path: '/profile',
  component: screen('ProfilePage'),
})

const PrivateSettingsReferralsPageRoute = createRoute({
  getParentRoute,
  path: '/referrals',
  component: screen('ReferralsPage'),
})

const PrivateSettingsTeamsPageRoute = createRoute({
  getParentRoute,
  path: '/teams',
  component: screen('TeamSettingsPage'),
})

export const settingsRoutes = PrivateSettingsLayoutRoute.addChildren({
  PrivateSettingsPageRoute,
  PrivateSettingsCalendarPageRoute,
  PrivateSettingsConnectionsPageRoute,
  PrivateSettingsDictatePageRoute,
  PrivateSettingsGeneralPageRoute,
  PrivateSettingsMcpPageRoute,
  PrivateSettingsNotificationsPageRoute,
  PrivateSettingsProfilePageRoute,
  PrivateSettingsReferralsPageRoute,
  PrivateSettingsTeamsPageRoute,
})
