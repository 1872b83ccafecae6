import { Composer } from '@/components/kit/text/composer'
import { getComposerText, MESSAGE_MAX_LENGTH, messageTooLongText } from '@/services/assistant'
import { ComposerField } from './composer-field'
import type { ChatComposerProps } from './composer-props'
import { ComposerTools } from './controls/composer-tools'
import { SendControls } from './controls/send-controls'
import { MentionSlot } from './mention/mention-slot'
import { usePatientMentions } from './mention/use-patient-mentions'
import { SendHoldNote } from './send-hold-note'
import { useComposerEditor } from './use-composer-editor'

export function ComposerSurface({
  text,
  onSend,
  isStreaming,
  onStop,
  isSending = false,
  isStopping = false,
  canMention = false,
  patientChat,
  autoFocus = false,
  attachments,
  notice,
  sendHold = null,
  writing = null,
  onTakeOver,
  variant = 'default',
  ...props
}: ChatComposerProps) {
  const { editor, trigger, isEmpty, length, hasMention } = useComposerEditor({
    text,
    writing,
    autoFocus,
    label: props.placeholder,
    canMention,
    isPatientChat: patientChat !== undefined,
    onEnter: () => {
      if (mentions.takesKeys) return false
      submit()
      return true
    },
    onTakeOver,
  })
  const isMentionAllowed = canMention && !hasMention
  const mentions = usePatientMentions(trigger, { isAllowed: isMentionAllowed, onNobody: () => submit() })
  const isWriting = writing !== null

  const hold = hasMention ? null : sendHold
  const isTooLong = length > MESSAGE_MAX_LENGTH
  const canSend = !isEmpty && !isSending && !isStreaming && !hold && !isTooLong && !isWriting
  const submit = () => {
    const document = editor.getJSON()
    const message = getComposerText(document, { withMention: false })
    if (!canSend || (!message.text && message.patientId === null)) return
    text.set(null)
    onSend({ ...message, textWithMention: getComposerText(document).text, document })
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
