import { EditorContent } from '@tiptap/react'
import { ShimmerText } from '@/components/kit/status/shimmer-text'
import { Composer } from '@/components/kit/text/composer'
import { t } from '@/i18n'
import { MESSAGE_MAX_LENGTH, messageTooLongText } from '@/services/assistant'
import { ComposerPlaceholderText } from './composer-placeholder-text'
import type { ChatComposerProps } from './composer-props'
import { AddContextMenu } from './controls/add-context-menu'
import { ModeChip } from './controls/mode-chip'
import { SendControls } from './controls/send-controls'
import { useChatModeToggles } from './controls/use-chat-mode-toggles'
import { getComposerText } from './document/composer-document'
import { startMention } from './mention/start-mention'
import { MentionSlot } from './mention/mention-slot'
import { usePatientMentions } from './mention/use-patient-mentions'
import { sendHoldText } from './send-hold'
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
  placeholder,
  compactPlaceholder,
  initialText,
  autoFocus = false,
  onTextChange,
  attachments,
  onAttach,
  isAttachDisabled,
  attachHint,
  notice,
  sendHold = null,
  writing,
  onWritten,
  variant = 'default',
  ...chatModes
}: ChatComposerProps) {
  const { editor, trigger, isEmpty, length, hasMention } = useComposerEditor({
    initialText,
    autoFocus,
    label: placeholder,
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
  const send = useSendMessage(editor, onSend, chatModes.depth)
  const modes = useChatModeToggles(chatModes)

  const hold = hasMention ? null : sendHold
  const isTooLong = length > MESSAGE_MAX_LENGTH
  const canSend = !isEmpty && !isSending && !isStreaming && !hold && !isTooLong && !isWriting
  const submit = () => {
    if (canSend) void send()
  }
  const returnToText = () => void editor.commands.focus('end')
  const holdText = sendHoldText(hold)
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
          {holdText && (
            <p role="status" className="w-full text-sm text-danger-foreground-subtle">
              {holdText}
            </p>
          )}
        </>
      }
      footerStart={
        <>
          <AddContextMenu
            onAttach={onAttach}
            isAttachDisabled={isAttachDisabled}
            attachHint={attachHint}
            onAddPatient={isMentionAllowed ? () => startMention(editor) : undefined}
            modes={modes}
            onReturnToText={returnToText}
            className={touchSize}
          />
          {modes
            .filter(({ isOn }) => isOn)
            .map(({ key, turnOff, ...mode }) => (
              <ModeChip
                key={key}
                {...mode}
                turnOff={() => {
                  turnOff()
                  returnToText()
                }}
              />
            ))}
        </>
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
          onReturnToText={returnToText}
          className={touchSize}
        />
      }
      alert={isTooLong ? messageTooLongText() : null}
    >
      <div className="relative">
        <EditorContent editor={editor} />
        {isEmpty && (
          <div
            aria-hidden
            className="pointer-events-none absolute inset-x-0 top-1 truncate text-base text-base-foreground-placeholder"
          >
            {isWriting ? (
              <ShimmerText>{t('chat.handoffWriting')}</ShimmerText>
            ) : (
              <ComposerPlaceholderText placeholder={placeholder} compactPlaceholder={compactPlaceholder} />
            )}
          </div>
        )}
      </div>
    </Composer>
  )
}
