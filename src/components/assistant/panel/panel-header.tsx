import { Link } from '@tanstack/react-router'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { CHAT_KIND } from '@/services/assistant'
import { hasCoarsePointer } from '@/utils/client-environment'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'
import { ChatHistoryPopover } from '../history/chat-history-popover'
import { Named, PanelBar } from './panel-bar'

interface PanelHeaderProps {
  chatId: number | null
  patientId: number | null
  hasNewChat: boolean
  onShowChat: (chatId: number | null) => void
}

const PANEL = '[data-shell-assistant-panel]'

export const PanelHeader = ({ chatId, patientId, hasNewChat, onShowChat }: PanelHeaderProps) => (
  <PanelBar>
    {hasNewChat && (
      <Named label={t('chat.newChat')}>
        <IconButton
          size="sm"
          icon={<Icons.SquarePen />}
          aria-label={t('chat.newChat')}
          onClick={() =>
            focusAfter(() => onShowChat(null), hasCoarsePointer() ? PANEL : `${PANEL} [role=textbox]`)
          }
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
