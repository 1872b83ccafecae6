import { Icons } from '@/components/kit/foundations/icons'
import { Badge } from '@/components/kit/status/badge'
import { EmptyState } from '@/components/kit/status/empty-state'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { t } from '@/i18n'
import type { Draft } from '@/services/assistant'
import { useHasLiveVisit } from '@/services/live-session'
import { formatPatientName } from '@/services/patients'
import { ChatDisclaimer } from '../composer/chat-disclaimer'
import { ChatLoadError } from '../conversation/chat-load-error'
import { ConversationComposer, ConversationError } from '../conversation/conversation-composer'
import { ConversationThread } from '../conversation/conversation-thread'
import { useConversation } from '../conversation/use-conversation'
import { ThreadScrollArea } from '../thread/thread-scroll-area'

interface PanelConversationProps {
  draft: Draft
  patientId: number | null
  isOpen: boolean
}

const OPENING = { entryPoint: CHAT_ENTRY_POINT.ASSISTANT_PANEL }

export function PanelConversation({ draft, patientId, isOpen }: PanelConversationProps) {
  const conversation = useConversation({ draft, patientId, opening: OPENING, isVisible: isOpen })
  const { isEmpty, loadError } = conversation
  const patientName = formatPatientName(conversation.patient)
  return (
    <>
      {patientName && (
        <p className="flex items-center gap-2 border-b border-base-border px-4 py-2 text-sm whitespace-nowrap text-base-foreground-muted">
          {t('chat.contextLabel')}
          <Badge
            appearance="outline"
            color="default"
            size="sm"
            fitIcon
            icon={<Icons.User />}
            className="shrink justify-start overflow-hidden [&>span]:truncate"
          >
            {patientName}
          </Badge>
        </p>
      )}
      {loadError ? (
        <ChatLoadError conversation={conversation} />
      ) : (
        <>
          {isEmpty ? (
            <PanelGreeting patientId={patientId} patientName={patientName} />
          ) : (
            <ThreadScrollArea aria-busy={conversation.isLoading}>
              <div className="p-4">
                <ConversationThread conversation={conversation} />
              </div>
            </ThreadScrollArea>
          )}
          <div className="grid gap-2 p-3 above-pill">
            <ConversationComposer
              conversation={conversation}
              placeholder={placeholderOf(patientId, patientName)}
            />
            {!isEmpty && <ChatDisclaimer />}
            <ConversationError conversation={conversation} />
          </div>
        </>
      )}
    </>
  )
}

function placeholderOf(patientId: number | null, patient: string | null): string {
  if (patientId === null) return t('chat.placeholderGeneral')
  return patient ? t('chat.panelPlaceholderPatient', { patient }) : t('chat.panelPlaceholder')
}

type PanelGreetingProps = { patientId: number | null; patientName: string | null }

function PanelGreeting({ patientId, patientName: patient }: PanelGreetingProps) {
  const isSessionLive = useHasLiveVisit()
  const hint =
    patientId === null ? t('chat.panelEmptyHint') : patient && t('chat.panelEmptyHintPatient', { patient })
  return (
    <div className="grid grow place-items-center overflow-y-auto p-4">
      <EmptyState
        bordered={false}
        icon={Icons.Sparkles}
        title={t('chat.panelEmptyTitle')}
        description={[hint, isSessionLive && t('chat.panelEmptyRecordingNote')].filter(Boolean).join(' ')}
      />
    </div>
  )
}
