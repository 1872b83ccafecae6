import { Link } from '@tanstack/react-router'
import { Dialog } from 'radix-ui'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { ContextRailTitle, type RailSurface } from '@/components/navigation/context-rail-title'
import { SidebarItem } from '@/components/navigation/sidebar-item'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import { useChatRailStore } from '@/services/layout'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'
import { ChatHistoryNav } from './chat-history-nav'

/** What stands beside the chat page: a new chat, and all earlier ones. */
export const ChatRailPanel = ({ surface }: { surface: RailSurface }) => (
  <>
    <header className="flex items-center justify-between">
      <ContextRailTitle surface={surface}>{t('sidebar.context.chat')}</ContextRailTitle>
      {surface === 'rail' ? <HideChatsButton /> : <CloseDrawerButton />}
    </header>
    <SidebarItem icon={Icons.Plus} label={t('sidebar.newChat')} isFolded={false} asChild>
      <Link
        to="/chat"
        search={{}}
        state={{ chatOpening: { entryPoint: CHAT_ENTRY_POINT.NEW } }}
        activeOptions={{ exact: true }}
      />
    </SidebarItem>
    <ChatHistoryNav showLabel={surface === 'rail'} />
  </>
)

function HideChatsButton() {
  const toggle = useChatRailStore((state) => state.toggle)
  return (
    <IconButton
      data-hide-chats
      size="sm"
      icon={<Icons.PanelLeft />}
      aria-label={t('sidebar.hideChats')}
      onClick={() => focusAfter(toggle, '[data-show-chats]')}
    />
  )
}

const CloseDrawerButton = () => (
  <Dialog.Close asChild>
    <IconButton icon={<Icons.X />} aria-label={t('common.close')} />
  </Dialog.Close>
)
