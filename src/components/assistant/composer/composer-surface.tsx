import { Composer } from '@/components/kit/text/composer'
import { messageTooLongText } from '@/services/assistant'
import { ComposerField } from './composer-field'
import type { ChatComposerProps } from './composer-props'
import { ComposerTools } from './controls/composer-tools'
import { SendControls } from './controls/send-controls'
import { focusText } from './focus-text'
import { MentionSlot } from './mention/mention-slot'
import { SendHoldNote } from './send-hold-note'
import { useComposedMessage } from './use-composed-message'

export function ComposerSurface(props: ChatComposerProps) {
  const { isStreaming, isSending = false, isStopping = false, canMention = false, variant } = props
  const message = useComposedMessage(props)
  const { editor, isEmpty, length, isTooLong, mentions, isMentionAllowed } = message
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
            patientChat={canMention ? undefined : props.patientChat}
            isAllowed={isMentionAllowed}
          />
        )
      }
      notice={props.notice}
      attachments={
        <>
          {props.attachments}
          <SendHoldNote hold={message.hold} />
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
          canSend={message.canSend}
          isSending={isSending}
          isStreaming={isStreaming}
          isStopping={isStopping}
          onSend={message.submit}
          onStop={props.onStop}
          onReturnToText={() => focusText(editor)}
          className={touchSize}
        />
      }
      alert={isTooLong ? messageTooLongText() : null}
    >
      <ComposerField
        editor={editor}
        isEmpty={isEmpty}
        isWriting={Boolean(props.writing)}
        placeholder={props.placeholder}
        compactPlaceholder={props.compactPlaceholder}
      />
    </Composer>
  )
}
