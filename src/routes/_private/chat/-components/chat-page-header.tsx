import { Link } from '@tanstack/react-router'
import { ChatPatientCrumb } from '@/components/assistant/patient-header/chat-patient-crumb'
import { EditableChatTitle } from '@/components/assistant/patient-header/editable-chat-title'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import type { Chat } from '@/services/assistant'
import { useChatRailStore } from '@/services/layout'
import type { Patient } from '@/services/patients'
import { focusAfter } from '@/utils/focus-and-presses/focus-after'

type ChatPageHeaderProps = {
  chat: Chat | undefined
  patient: Patient | undefined
  isLoading: boolean
  /** False while a greeting heads the page. */
  hasHeading: boolean
}

export function ChatPageHeader({ chat, patient, isLoading, hasHeading }: ChatPageHeaderProps) {
  const { isCollapsed, toggle } = useChatRailStore()
  return (
    <header className="flex min-h-(--top-bar-height) min-w-0 items-center gap-2 px-3 empty:min-h-0">
      {hasHeading && <h1 className="sr-only">{chat?.title || t('chat.newChat')}</h1>}
      {isCollapsed && (
        <>
          <Button
            data-show-chats
            variant="tertiary"
            size="sm"
            className="max-md:hidden"
            PrefixIcon={<Icons.PanelLeftOpen />}
            onClick={() => focusAfter(toggle, '[data-hide-chats]')}
          >
            {t('sidebar.showChats')}
          </Button>
          <Button asChild variant="tertiary" size="sm" className="max-md:hidden">
            <Link to="/chat" search={{}} state={{ chatOpening: { entryPoint: CHAT_ENTRY_POINT.NEW } }}>
              <Icons.Plus aria-hidden />
              {t('chat.newChat')}
            </Link>
          </Button>
        </>
      )}
      {patient && <ChatPatientCrumb patient={patient} />}
      {patient && chat?.title && (
        <span aria-hidden className="text-base-foreground-placeholder max-md:hidden">
          /
        </span>
      )}
      {isLoading && <Skeleton className="h-5 w-48" />}
      {chat && <EditableChatTitle key={chat.id} chat={chat} />}
    </header>
  )
}
