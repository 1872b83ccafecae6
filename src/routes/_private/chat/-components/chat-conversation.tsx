import { ChatDisclaimer } from '@/components/assistant/composer/chat-disclaimer'
import { ComposerPlaceholder } from '@/components/assistant/composer/composer-placeholder'
import {
  ConversationComposer,
  ConversationError,
} from '@/components/assistant/conversation/conversation-composer'
import { ConversationThread } from '@/components/assistant/conversation/conversation-thread'
import { ChatFileReadingStatus } from '@/components/assistant/patient-header/chat-file-reading-status'
import { ThreadScrollArea } from '@/components/assistant/thread/thread-scroll-area'
import { FileDropOverlay } from '@/components/kit/files/file-drop-overlay'
import { useFileDrop } from '@/components/kit/files/use-file-drop'
import { t } from '@/i18n'
import { formatPatientName, usePatient } from '@/services/patients'
import { ChatGreeting } from './chat-greeting'
import { ChatPageHeader } from './chat-page-header'
import { ChatStarters } from './chat-starters'
import { usePageConversation } from './use-page-conversation'

type ChatConversationProps = {
  chatId: number | null
  patientId: number | null
  onCreated: (chatId: number) => void
}

const COLUMN = 'mx-auto w-full max-w-3xl px-4 sm:px-6'

export function ChatConversation(props: ChatConversationProps) {
  const { patientId } = props
  const { data: patient } = usePatient(patientId ?? 0, { enabled: patientId !== null })
  const { conversation, composer, sendStarter } = usePageConversation(props)
  const { chat, isEmpty, isLoading, turn, attachments, isSending } = conversation
  const { dropHandlers, isDragging } = useFileDrop({
    disabled: isLoading,
    onDrop: (files) => void attachments.attach(files, { source: 'drag' }),
  })

  const texts =
    patientId === null
      ? {
          placeholder: t('chat.placeholderGeneral'),
          compactPlaceholder: t('chat.placeholderGeneralShort'),
        }
      : { placeholder: t('chat.placeholder'), compactPlaceholder: t('chat.placeholderShort') }
  return (
    <div {...dropHandlers} data-slot="chat-page" className="relative flex min-h-0 min-w-0 grow flex-col">
      <ChatPageHeader chat={chat.data} patient={patient} isLoading={isLoading} />
      {isEmpty ? (
        <div className={`${COLUMN} grid grow content-end pb-6`}>
          <ChatGreeting patient={patient} />
        </div>
      ) : (
        <ThreadScrollArea aria-busy={isLoading}>
          <div className={`${COLUMN} py-6`}>
            <ConversationThread conversation={conversation} />
          </div>
        </ThreadScrollArea>
      )}
      <div className={`${COLUMN} grid gap-3 pb-4 ${isEmpty ? 'grow-[1.5] content-start' : ''}`}>
        {!isLoading && (
          <ChatFileReadingStatus
            patientId={patientId}
            messages={conversation.messages}
            pendingFiles={turn.pendingTurn?.savedFiles}
          />
        )}
        {isLoading ? (
          <ComposerPlaceholder {...texts} />
        ) : (
          <ConversationComposer
            key={composer.generation}
            conversation={conversation}
            {...texts}
            {...composer.props}
            variant="conversation"
            patientChat={
              patientId === null
                ? undefined
                : {
                    patientName: patient ? formatPatientName(patient) : null,
                    onStartPracticeChat: composer.startPracticeChat,
                  }
            }
          />
        )}
        {isEmpty ? (
          <ChatStarters
            patientId={patientId}
            patient={patient}
            isDisabled={isSending}
            onPick={(text) => void sendStarter(text)}
          />
        ) : (
          <ChatDisclaimer />
        )}
        <ConversationError conversation={conversation} />
      </div>
      {isDragging && <FileDropOverlay>{t('chat.files.dropOverlay')}</FileDropOverlay>}
    </div>
  )
}
