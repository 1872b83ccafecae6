import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { Icons } from '@/components/kit/foundations/icons'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { getConnectionsSettingsPath, primaryNavItems, type NavItem } from './nav-items'

export type SettingsNavigationGroup = { label: string; items: NavItem[] }

/** The settings pages that are open to the user. */
export function useSettingsNavigation(): SettingsNavigationGroup[] {
  const { data: user } = useMe()
  const { data: team } = useClinicTeam()
  return settingsNavigation({
    isSettingsOnly: isSettingsOnlyRole(team?.role),
    hasAssistantClients: user?.mcpEnabled === true,
  })
}

/** Who only administers a clinic has no pages but the settings. */
export function usePrimaryNavItems(isSettingsOnly: boolean): NavItem[] {
  const settings = useSettingsNavigation()
  return isSettingsOnly ? settings.flatMap(({ items }) => items) : primaryNavItems()
}

function settingsNavigation(user: { isSettingsOnly: boolean; hasAssistantClients: boolean }) {
  const groups: SettingsNavigationGroup[] = [
    { label: t('settings.scope.account'), items: accountItems(user) },
    { label: t('settings.scope.device'), items: user.isSettingsOnly ? [] : deviceItems() },
  ]
  return groups.filter(({ items }) => items.length > 0)
}

function accountItems({ isSettingsOnly, hasAssistantClients }: Parameters<typeof settingsNavigation>[0]) {
  const items: NavItem[] = [
    { to: '/settings/profile', label: t('settings.tabs.profile'), icon: Icons.User },
    { to: '/settings/teams', label: t('settings.tabs.teams'), icon: Icons.Users },
  ]
  if (!isSettingsOnly) items.push(...recordingClinicianItems())
  if (hasAssistantClients) {
    items.push({
      to: '/settings/mcp',
      ...(env.CONNECTORS_ENABLED
        ? { label: t('settings.tabs.mcpAssistants'), icon: Icons.Puzzle }
        : { label: t('settings.tabs.mcp'), icon: Icons.Plug }),
    })
  }
  return items
}

function recordingClinicianItems() {
  const items: NavItem[] = []
  const connections = getConnectionsSettingsPath()
  if (connections === '/settings/calendar') {
    items.push({ to: connections, label: t('settings.tabs.calendar'), icon: Icons.Calendar })
  }
  if (connections === '/settings/connections') {
    items.push({ to: connections, label: t('settings.tabs.connections'), icon: Icons.Plug })
  }
  if (env.REFERRALS_ENABLED) {
    items.push({ to: '/settings/referrals', label: t('settings.tabs.referrals'), icon: Icons.Gift })
  }
  return items
}

function deviceItems() {
  const items: NavItem[] = [
    { to: '/settings/general', label: t('settings.tabs.general'), icon: Icons.Monitor },
    { to: '/settings/notifications', label: t('settings.tabs.notifications'), icon: Icons.Bell },
  ]
  if (IS_DESKTOP_APP) {
    items.push({ to: '/settings/dictate', label: t('settings.tabs.dictate'), icon: Icons.Mic })
  }
  return items
}
