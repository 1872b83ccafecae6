import { Icons } from '@/components/kit/icons'
import { t } from '@/i18n'
import { openDesktopApp } from '@/services/desktop-app'
import { SidebarItem } from './sidebar-item'

type SidebarUtilityNavProps = { collapsed: boolean; isSettingsOnly?: boolean }

export function SidebarUtilityNav({ collapsed, isSettingsOnly = false }: SidebarUtilityNavProps) {
  return (
    <nav aria-label="Utility navigation" className="grid gap-0.5">
      {!isSettingsOnly && (
        <SidebarItem
          icon={Icons.Download}
          label={t('sidebar.getDesktopApp')}
          isFolded={collapsed}
          onClick={() => openDesktopApp(() => {})}
        />
      )}
    </nav>
  )
}
