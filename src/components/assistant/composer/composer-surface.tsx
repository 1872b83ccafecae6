import { Composer } from '@/components/kit/text/composer'
import { MESSAGE_MAX_LENGTH, messageTooLongText } from '@/services/assistant'
import { ComposerField } from './composer-field'
import type { ChatComposerProps } from './composer-props'
import { ComposerTools } from './controls/composer-tools'
import { SendControls } from './controls/send-controls'
import { getComposerText } from './document/composer-document'
import { MentionSlot } from './mention/mention-slot'
import { usePatientMentions } from './mention/use-patient-mentions'
import { SendHoldNote } from './send-hold-note'
import { useComposerEditor } from './use-composer-editor'
import { useHandoffWriting } from './use-handoff-writing'
import { useSendMessage } from './use-send-message'

export function ComposerSurface({
  onSend,
  isStreaming,
  onStop,
  isSending = false,
  isStopping = false,
  canMention = false,
  patientChat,
  initialText,
  autoFocus = false,
  onTextChange,
  attachments,
  notice,
  sendHold = null,
  writing,
  onWritten,
  variant = 'default',
  ...props
}: ChatComposerProps) {
  const { editor, trigger, isEmpty, length, hasMention } = useComposerEditor({
    initialText,
    autoFocus,
    label: props.placeholder,
    canMention,
    isPatientChat: patientChat !== undefined,
    onEnter: () => {
      if (mentions.takesKeys) return false
      submit()
      return true
    },
    onTyped: () => {
      takeOver()
      onTextChange?.(getComposerText(editor.getJSON()).text)
    },
  })
  const isMentionAllowed = canMention && !hasMention
  const mentions = usePatientMentions(trigger, isMentionAllowed)
  const { isWriting, takeOver } = useHandoffWriting(editor, { writing, onWritten, onTextChange })

  const hold = hasMention ? null : sendHold
  const isTooLong = length > MESSAGE_MAX_LENGTH
  const canSend = !isEmpty && !isSending && !isStreaming && !hold && !isTooLong && !isWriting
  const send = useSendMessage(editor, onSend, props.depth)
  const submit = () => {
    if (canSend) void send()
  }
  const isConversation = variant === 'conversation'
  const touchSize = isConversation ? 'max-md:size-10' : undefined

  return (
    <Composer
      isCompactOnMobile={isConversation}
      popover={
        mentions.isOpen && (
          <MentionSlot
            editor={editor}
            mentions={mentions}
            patientChat={canMention ? undefined : patientChat}
            isAllowed={isMentionAllowed}
          />
        )
      }
      notice={notice}
      attachments={
        <>
          {attachments}
          <SendHoldNote hold={hold} />
        </>
      }
      footerStart={
        <ComposerTools
          editor={editor}
          chatModes={props}
          isMentionAllowed={isMentionAllowed}
          onAttach={props.onAttach}
          isAttachDisabled={props.isAttachDisabled}
          attachHint={props.attachHint}
          className={touchSize}
        />
      }
      footerEnd={
        <SendControls
          length={length}
          canSend={canSend}
          isSending={isSending}
          isStreaming={isStreaming}
          isStopping={isStopping}
          onSend={submit}
          onStop={onStop}
          onReturnToText={() => void editor.commands.focus('end')}
          className={touchSize}
        />
      }
      alert={isTooLong ? messageTooLongText() : null}
    >
      <ComposerField
        editor={editor}
        isEmpty={isEmpty}
        isWriting={isWriting}
        placeholder={props.placeholder}
        compactPlaceholder={props.compactPlaceholder}
      />
    </Composer>
  )
}
