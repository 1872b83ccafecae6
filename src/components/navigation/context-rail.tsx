import { Link, useLocation } from '@tanstack/react-router'
import { t } from '@/i18n'
import { isSettingsOnlyRole, useClinicTeam } from '@/services/teams'
import { findActiveNavPath } from './nav-items'
import { useSettingsNavigation } from './settings-navigation'
import { SidebarItem } from './sidebar-item'

/** The second column, for areas with pages of their own. */
export function ContextRail() {
  const path = useLocation({ select: ({ pathname }) => pathname })
  const { data: team } = useClinicTeam()
  // Who works only in settings has their pages in the first column.
  if (!path.startsWith('/settings') || isSettingsOnlyRole(team?.role)) return null
  return (
    <aside
      aria-label={t('sidebar.sectionNavigation')}
      data-shell-context-rail
      className="w-60 shrink-0 overflow-y-auto border-r border-base-border bg-base-background-muted px-3 in-data-mac-titlebar:border-none max-md:hidden"
    >
      <p className="flex min-h-(--top-bar-height) items-center px-2.5 text-sm font-medium">
        {t('sidebar.context.settings')}
      </p>
      <SettingsMenu path={path} />
    </aside>
  )
}

function SettingsMenu({ path }: { path: string }) {
  const groups = useSettingsNavigation()
  const activePath = findActiveNavPath(
    path,
    groups.flatMap(({ items }) => items),
  )
  return groups.map(({ label, items }) => (
    <nav key={label} aria-label={label} className="pb-5">
      <p className="px-2.5 pb-1 text-xs font-medium text-base-foreground-placeholder">{label}</p>
      <ul className="grid gap-0.5">
        {items.map(({ to, ...item }) => (
          <li key={to}>
            <SidebarItem {...item} isActive={to === activePath} isFolded={false} asChild>
              <Link to={to} />
            </SidebarItem>
          </li>
        ))}
      </ul>
    </nav>
  ))
}
