import { Link, useLocation } from '@tanstack/react-router'
import { t } from '@/i18n'
import { ContextRailTitle } from './context-rail-title'
import { findActiveNavPath } from './nav-items'
import { useSettingsNavigation } from './settings-navigation'
import { SidebarItem } from './sidebar-item'

export function SettingsRailPanel() {
  const groups = useSettingsNavigation()
  const activePath = findActiveNavPath(
    useLocation({ select: ({ pathname }) => pathname }),
    groups.flatMap(({ items }) => items),
  )
  return (
    <>
      <ContextRailTitle surface="rail">{t('sidebar.context.settings')}</ContextRailTitle>
      {groups.map(({ label, items }) => (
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
      ))}
    </>
  )
}
