import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { useMe } from '@/services/users'
import { primaryNavItems, type NavItem } from './nav-items'
import { SETTINGS_PAGES } from './settings-pages'

export type SettingsNavigationGroup = { label: string; items: NavItem[] }

/** The settings pages that are open to the user. */
export function useSettingsNavigation(): SettingsNavigationGroup[] {
  const { data: user } = useMe()
  const { data: team } = useClinicTeam()
  const isSettingsOnly = isSettingsOnlyRole(team?.role)
  const mcpEnabled = user?.mcpEnabled === true

  const itemsOf = (group: 'account' | 'device'): NavItem[] =>
    SETTINGS_PAGES.filter((page) => page.group === group)
      .filter((page) => page.isForAdministrators || !isSettingsOnly)
      .filter((page) => page.isOffered?.({ mcpEnabled }) ?? true)
      .map(({ path, text, icon }) => ({ to: path, label: t(text), icon: Icons[icon] }))

  return [
    { label: t('settings.scope.account'), items: itemsOf('account') },
    { label: t('settings.scope.device'), items: itemsOf('device') },
  ].filter(({ items }) => items.length > 0)
}

/** Who only administers a clinic has no pages but the settings. */
export function usePrimaryNavItems(isSettingsOnly: boolean): NavItem[] {
  const settings = useSettingsNavigation()
  return isSettingsOnly ? settings.flatMap(({ items }) => items) : primaryNavItems()
}
