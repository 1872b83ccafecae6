import { Link } from '@tanstack/react-router'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { CHAT_KIND } from '@/services/assistant'
import { ChatHistoryPopover } from '../history/chat-history-popover'
import { Named, PanelBar } from './panel-bar'
import { writeInPanel } from './write-in-panel'

interface PanelHeaderProps {
  chatId: number | null
  patientId: number | null
  hasNewChat: boolean
  onShowChat: (chatId: number | null) => void
}

export const PanelHeader = ({ chatId, patientId, hasNewChat, onShowChat }: PanelHeaderProps) => (
  <PanelBar>
    {hasNewChat && (
      <Named label={t('chat.newChat')}>
        <IconButton
          size="sm"
          icon={<Icons.SquarePen />}
          aria-label={t('chat.newChat')}
          onClick={() => writeInPanel(() => onShowChat(null))}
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
  </PanelBar>
)
