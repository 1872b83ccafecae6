import { useLocation } from '@tanstack/react-router'
import { Dialog } from 'radix-ui'
import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { CONTEXT_RAIL_KIND, useContextRailKind } from '@/components/navigation/context-rail-kind'
import { t } from '@/i18n'
import { ChatRailPanel } from './chat-rail-panel'
import { leaveEscapeToTitleInput } from './chat-title-input'

/** The chats of narrow screens, beside the chat page. */
export function MobileChatsDrawer() {
  const kind = useContextRailKind()
  const address = useLocation({ select: ({ href }) => href })
  // Whoever opens another chat wants to see it.
  const [openAt, setOpenAt] = useState<string | null>(null)
  if (kind !== CONTEXT_RAIL_KIND.chat) return null
  return (
    <Dialog.Root open={openAt === address} onOpenChange={(isOpen) => setOpenAt(isOpen ? address : null)}>
      <Dialog.Trigger asChild>
        <IconButton icon={<Icons.MessageCircle />} aria-label={t('sidebar.openChats')} />
      </Dialog.Trigger>
      <Dialog.Portal>
        <Dialog.Overlay className="fixed inset-0 z-40 animate-fade-in bg-backdrop-dark data-[state=closed]:animate-fade-out md:hidden" />
        <Dialog.Content
          aria-describedby={undefined}
          className={[
            'fixed inset-y-0 right-0 z-40 w-60 animate-sheet-in [--sheet-from:100%_0] overflow-y-auto bg-base-background-muted px-3',
            'shadow-xl outline-none data-[state=closed]:animate-sheet-out md:hidden',
          ].join(' ')}
          onEscapeKeyDown={leaveEscapeToTitleInput}
          onClick={({ target }) => {
            // The chat that is open already has the same address.
            if (target instanceof Element && target.closest('a')) setOpenAt(null)
          }}
        >
          <ChatRailPanel surface="drawer" />
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
