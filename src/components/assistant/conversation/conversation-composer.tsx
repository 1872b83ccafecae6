import { FormError } from '@/components/kit/forms/form-error'
import { t } from '@/i18n'
import { chatErrorText, getAttachLimitsHint } from '@/services/assistant'
import { ComposerAttachments } from '../attachments/composer-attachments'
import { FilesPerMessageLimitBanner } from '../attachments/files-per-message-limit-banner'
import { SavedToPatientNotice } from '../attachments/saved-to-patient-notice'
import { ChatComposer } from '../composer/chat-composer'
import type { ChatComposerProps } from '../composer/composer-props'
import type { Conversation } from './use-conversation'

type ConversationComposerProps = Pick<
  ChatComposerProps,
  | 'placeholder'
  | 'compactPlaceholder'
  | 'onSend'
  | 'patientChat'
  | 'initialText'
  | 'autoFocus'
  | 'onTextChange'
  | 'writing'
  | 'onWritten'
  | 'variant'
> & { conversation: Conversation }

export function ConversationComposer({ conversation, ...props }: ConversationComposerProps) {
  const { attachments, limits, turn, modes, isSending, sendHold, patientId } = conversation
  const { refusedLimit } = attachments
  return (
    <ChatComposer
      {...props}
      {...modes}
      canMention={patientId === null}
      isSending={isSending}
      isStreaming={turn.isStreaming}
      isStopping={turn.isStopping}
      onStop={turn.stop}
      sendHold={sendHold}
      attachHint={getAttachLimitsHint(limits)}
      isAttachDisabled={attachments.isFull}
      onAttach={(files) => void attachments.attach(files, { source: 'upload' })}
      attachments={
        <ComposerAttachments
          items={attachments.items}
          onRemove={attachments.remove}
          onRetry={attachments.retry}
        />
      }
      notice={
        <>
          {refusedLimit !== null && <FilesPerMessageLimitBanner limit={refusedLimit} />}
          {patientId !== null && attachments.items.length > 0 && (
            <SavedToPatientNotice patientName={props.patientChat?.patientName ?? null} />
          )}
        </>
      }
    />
  )
}

/** Why the last message was not answered. */
export const ConversationError = ({
  conversation: { hasSendFailed, error },
}: {
  conversation: Conversation
}) => (
  <FormError
    role="alert"
    errorMessage={(hasSendFailed ? t('chat.sendFailed') : chatErrorText(error)) ?? undefined}
  />
)
