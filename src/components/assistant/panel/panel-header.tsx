import { Link } from '@tanstack/react-router'
import type { ReactElement } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Tooltip } from '@/components/kit/overlays/tooltip'
import { t } from '@/i18n'
import { CHAT_KIND } from '@/services/assistant'
import { ChatHistoryPopover } from '../history/chat-history-popover'

interface PanelHeaderProps {
  chatId: number | null
  patientId: number | null
  hasNewChat: boolean
  onShowChat: (chatId: number | null) => void
  onClose: () => void
}

export const PanelHeader = ({ chatId, patientId, hasNewChat, onShowChat, onClose }: PanelHeaderProps) => (
  <header className="flex min-h-(--top-bar-height) items-center gap-1 border-b border-base-border pr-2 pl-4">
    <h2 className="grow text-sm font-semibold">{t('chat.title')}</h2>
    {hasNewChat && (
      <Named label={t('chat.newChat')}>
        <IconButton
          size="sm"
          icon={<Icons.SquarePen />}
          aria-label={t('chat.newChat')}
          onClick={() => onShowChat(null)}
        />
      </Named>
    )}
    <ChatHistoryPopover
      filter={patientId === null ? { kind: CHAT_KIND.general } : { patientId }}
      selectedChatId={chatId}
      onSelect={onShowChat}
      onDeleted={(deletedId) => deletedId === chatId && onShowChat(null)}
    />
    <Named label={t('chat.openFull')}>
      <IconButton size="sm" icon={<Icons.Expand />} aria-label={t('chat.openFull')} asChild>
        <Link
          to="/chat"
          search={{ ...(chatId !== null && { chatId }), ...(patientId !== null && { patientId }) }}
        />
      </IconButton>
    </Named>
    <Named label={t('common.close')}>
      <IconButton size="sm" icon={<Icons.Close />} aria-label={t('common.close')} onClick={onClose} />
    </Named>
  </header>
)

const Named = ({ label, children }: { label: string; children: ReactElement }) => (
  <Tooltip.Root>
    <Tooltip.Trigger asChild>{children}</Tooltip.Trigger>
    <Tooltip.Content>{label}</Tooltip.Content>
  </Tooltip.Root>
)
