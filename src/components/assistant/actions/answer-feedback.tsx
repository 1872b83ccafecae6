import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import {
  FEEDBACK_RATING,
  useSendChatFeedback,
  type ChatFeedback,
  type ChatMessage,
} from '@/services/assistant'
import { AnswerFeedbackPanel } from './answer-feedback-panel'
import { MessageActionButton } from './message-action-button'
import { MessageActions } from './message-actions'

interface AnswerFeedbackProps {
  chatId: number
  messageId: number
  copyText: string
  createdAt: string | null
  feedback: ChatMessage['feedback']
  isLatest: boolean
}

type Phase = 'quiet' | 'asking' | 'thanked'

/** The actions below an answer, with a thumb up or down. What a thumb down meant is asked. */
export function AnswerFeedback({
  chatId,
  messageId,
  copyText,
  createdAt,
  feedback,
  isLatest,
}: AnswerFeedbackProps) {
  const [phase, setPhase] = useState<Phase>('quiet')
  const { mutate, isPending } = useSendChatFeedback({ onSuccess: () => setPhase('thanked') })
  const shownRating = phase === 'asking' ? FEEDBACK_RATING.down : feedback?.rating

  const send = (rating: ChatFeedback['rating'], reason: ChatFeedback['reason'], comment: string | null) => {
    if (phase === 'thanked') setPhase('quiet')
    mutate({ chatId, messageId, rating, reason, comment })
  }
  const rateUp = () =>
    feedback?.rating === FEEDBACK_RATING.up ? setPhase('quiet') : send(FEEDBACK_RATING.up, null, null)

  return (
    <div data-slot="answer-feedback" className="flex flex-col gap-2">
      <MessageActions copyText={copyText} createdAt={createdAt} isPinned={isLatest || phase !== 'quiet'}>
        <MessageActionButton
          icon={<Icons.ThumbsUp />}
          label={t('chat.feedback.goodAnswer')}
          aria-pressed={shownRating === FEEDBACK_RATING.up}
          disabled={isPending}
          onClick={rateUp}
        />
        <MessageActionButton
          icon={<Icons.ThumbsDown />}
          label={t('chat.feedback.badAnswer')}
          aria-pressed={shownRating === FEEDBACK_RATING.down}
          disabled={isPending}
          onClick={() => shownRating !== FEEDBACK_RATING.down && setPhase('asking')}
        />
        <span role="status" className="text-xs text-base-foreground-muted">
          {phase === 'thanked' && t('chat.feedback.thanks')}
        </span>
      </MessageActions>
      {phase === 'asking' && (
        <AnswerFeedbackPanel
          isSending={isPending}
          onSend={(reason, comment) => send(FEEDBACK_RATING.down, reason, comment)}
          onSkip={() => send(FEEDBACK_RATING.down, null, null)}
        />
      )}
    </div>
  )
}
