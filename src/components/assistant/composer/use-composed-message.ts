import { getComposerText, MESSAGE_MAX_LENGTH } from '@/services/assistant'
import type { ChatComposerProps } from './composer-props'
import { usePatientMentions } from './mention/use-patient-mentions'
import { useComposerEditor } from './use-composer-editor'

/** The message in the making: what stands in the field, whom it may name, and whether it can go. */
export function useComposedMessage({
  text,
  onSend,
  isStreaming,
  isSending = false,
  canMention = false,
  patientChat,
  autoFocus = false,
  sendHold = null,
  writing = null,
  onTakeOver,
  placeholder,
}: ChatComposerProps) {
  const { editor, trigger, isEmpty, length, hasMention } = useComposerEditor({
    text,
    writing,
    autoFocus,
    label: placeholder,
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

  const hold = hasMention ? null : sendHold
  const isTooLong = length > MESSAGE_MAX_LENGTH
  const canSend = !isEmpty && !isSending && !isStreaming && !hold && !isTooLong && writing === null
  const submit = () => {
    const document = editor.getJSON()
    const message = getComposerText(document, { withMention: false })
    if (!canSend || (!message.text && message.patientId === null)) return
    text.set(null)
    onSend({ ...message, textWithMention: getComposerText(document).text, document })
  }

  return { editor, isEmpty, length, isTooLong, hold, mentions, isMentionAllowed, canSend, submit }
}
