import { cn } from 'tailwind-variants'
import { ChatRailPanel } from '@/components/assistant/history/chat-rail-panel'
import { t } from '@/i18n'
import { useChatRailStore } from '@/services/layout'
import { CONTEXT_RAIL_KIND, useContextRailKind } from './context-rail-kind'
import { SettingsRailPanel } from './context-rail-settings'

/** The second column, for areas with pages of their own. That of the chats can be folded away. */
export function ContextRail() {
  const kind = useContextRailKind()
  const isFoldedAway = useChatRailStore((state) => state.isCollapsed)
  if (!kind) return null
  const isCollapsed = kind === CONTEXT_RAIL_KIND.chat && isFoldedAway
  return (
    <aside
      aria-label={t('sidebar.sectionNavigation')}
      data-shell-context-rail
      data-collapsed={isCollapsed || undefined}
      className={cn(
        'h-full shrink-0 overflow-hidden border-base-border bg-base-background-muted max-md:hidden',
        'transition-[width] duration-300 in-data-mac-titlebar:border-none',
        isCollapsed ? 'w-0' : 'w-60 border-r',
      )}
    >
      {/* At its final width at once, so that no label wraps while the column grows. */}
      <div
        inert={isCollapsed}
        aria-hidden={isCollapsed}
        className={cn(
          'h-full w-60 overflow-y-auto px-3 transition-opacity duration-200',
          isCollapsed && 'opacity-0',
        )}
      >
        {kind === CONTEXT_RAIL_KIND.chat ? <ChatRailPanel surface="rail" /> : <SettingsRailPanel />}
      </div>
    </aside>
  )
}
