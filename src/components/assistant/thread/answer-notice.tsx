import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { MessageNotice } from '@/components/kit/status/message-notice'
import { t } from '@/i18n'
import { CHAT_ERROR_CODE, endingText, type Answer } from '@/services/assistant'
import { ContinueReplyButton } from '../actions/continue-reply-button'

export type AnswerNoticeProps = {
  answer: Answer
  isWriting: boolean
  onContinue?: () => void
  onRetry?: () => void
}

/** Why an answer ends where it does, and what can be done about it. */
export function AnswerNotice({ answer, isWriting, onContinue, onRetry }: AnswerNoticeProps) {
  const { ending, isBounded, content } = answer
  if (ending?.kind === 'failed') {
    const mayRetry = !isWriting && onRetry && ending.code !== CHAT_ERROR_CODE.contextTooLong
    return (
      <MessageNotice
        tone="failed"
        action={
          mayRetry && (
            <Button variant="secondary" size="sm" PrefixIcon={<Icons.RotateCcw />} onClick={onRetry}>
              {t('chat.retry')}
            </Button>
          )
        }
      >
        {endingText(ending.code, content.trim() !== '')}
      </MessageNotice>
    )
  }
  if (!ending && !isBounded) return null
  return (
    <MessageNotice
      tone={ending ? 'stopped' : 'bounded'}
      action={
        (onContinue || isWriting) && (
          <ContinueReplyButton isDisabled={isWriting} onClick={() => onContinue?.()} />
        )
      }
    >
      {t(ending ? 'chat.ending.stopped' : 'chat.stoppedEarly')}
    </MessageNotice>
  )
}
