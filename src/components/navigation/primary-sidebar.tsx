import { cn } from 'tailwind-variants'
import { useIsMobile } from '@/hooks/use-is-mobile'
import { useIsSidebarCollapsed } from '@/services/layout'
import { PrimaryNav } from './primary-nav'
import { SidebarDrawer } from './sidebar-drawer'
import { DrawerHeader, FoldedSidebarHeader, SidebarHeader } from './sidebar-header'
import { SidebarUtilityNav } from './sidebar-utility-nav'
import { useSidebarFollowsViewport } from './use-sidebar-follows-viewport'
import { UserMenu } from './user-menu'

/** The way to every page: a column beside the page, which folds to its icons, or a drawer on narrow screens. */
export function PrimarySidebar({ isSettingsOnly }: { isSettingsOnly: boolean }) {
  useSidebarFollowsViewport()
  const isCollapsed = useIsSidebarCollapsed()
  const isMobile = useIsMobile()
  const isFolded = isCollapsed && !isMobile

  const content = (
    <>
      {isMobile ? <DrawerHeader /> : isFolded ? <FoldedSidebarHeader /> : <SidebarHeader />}
      <PrimaryNav isFolded={isFolded} isSettingsOnly={isSettingsOnly} />
      <footer className="grid gap-2 p-3">
        <SidebarUtilityNav collapsed={isFolded} isSettingsOnly={isSettingsOnly} />
        <hr className="border-base-border" />
        <UserMenu collapsed={isFolded} />
      </footer>
    </>
  )
  if (isMobile) return <SidebarDrawer>{content}</SidebarDrawer>
  return (
    <aside
      aria-label="Main navigation"
      data-shell-collapsed={isCollapsed}
      className={cn(
        'h-full shrink-0 overflow-hidden border-r border-base-border bg-base-background-muted',
        'in-data-mac-titlebar:border-none',
        'transition-[width]',
        isFolded ? 'w-15' : 'w-60',
      )}
    >
      {/* At its final width at once, so that no label wraps while the column grows. */}
      <div className={cn('flex h-full flex-col', isFolded ? 'w-15' : 'w-60')}>{content}</div>
    </aside>
  )
}
