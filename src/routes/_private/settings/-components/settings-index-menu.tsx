import { Link } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { useSettingsNavigation } from '@/components/navigation/settings-navigation'

/** All settings pages, for screens that have no room for a menu beside the page. */
export function SettingsIndexMenu() {
  return useSettingsNavigation().map(({ label, items }) => (
    <nav key={label} aria-label={label} className="pb-6 md:hidden">
      <p className="pb-2 text-sm font-medium text-base-foreground-muted">{label}</p>
      <ul className="divide-y divide-base-border rounded-xl border border-base-border">
        {items.map(({ to, label: name, icon: ItemIcon }) => (
          <li key={to}>
            <Link to={to} className="flex min-h-12 items-center gap-3 px-4 py-2 focus-ring-inset">
              <ItemIcon aria-hidden className="shrink-0 text-base-foreground-muted" />
              <span className="grow">{name}</span>
              <Icons.ChevronRight aria-hidden className="shrink-0 text-base-foreground-placeholder" />
            </Link>
          </li>
        ))}
      </ul>
    </nav>
  ))
}
