import { useId, useState } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import { FEEDBACK_COMMENT_MAX_LENGTH, FEEDBACK_REASON, type ChatFeedback } from '@/services/assistant'

interface AnswerFeedbackPanelProps {
  isSending: boolean
  onSend: (reason: ChatFeedback['reason'], comment: string | null) => void
  onSkip: () => void
}

export function AnswerFeedbackPanel({ isSending, onSend, onSkip }: AnswerFeedbackPanelProps) {
  const titleId = useId()
  const [chosen, setChosen] = useState<ChatFeedback['reason']>(null)
  const [comment, setComment] = useState('')
  return (
    <FormFrame
      data-slot="answer-feedback-panel"
      aria-labelledby={titleId}
      className="flex max-w-lg animate-fade-in flex-col gap-3 rounded-lg border border-base-border bg-base-background p-3"
      isSending={isSending}
      onSubmit={() => onSend(chosen, comment.trim() || null)}
    >
      <p id={titleId} className="text-sm font-semibold">
        {t('chat.feedback.panelTitle')}
      </p>
      <div role="group" aria-labelledby={titleId} className="flex flex-wrap gap-2">
        {Object.values(FEEDBACK_REASON).map((reason) => (
          <Button
            key={reason}
            variant="chip"
            size="sm"
            aria-pressed={reason === chosen}
            onClick={() => setChosen(reason === chosen ? null : reason)}
          >
            {t(`chat.feedback.reasons.${reason}`)}
          </Button>
        ))}
      </div>
      <TextArea
        size="sm"
        rows={3}
        className="ph-no-capture"
        aria-label={t('chat.feedback.commentLabel')}
        placeholder={t('chat.feedback.commentPlaceholder')}
        maxLength={FEEDBACK_COMMENT_MAX_LENGTH}
        value={comment}
        onChange={(event) => setComment(event.target.value)}
      />
      <div className="flex justify-end gap-2">
        <Button variant="tertiary" size="sm" onClick={onSkip}>
          {t('chat.feedback.skip')}
        </Button>
        <Button type="submit" size="sm">
          {t('chat.feedback.send')}
        </Button>
      </div>
    </FormFrame>
  )
}
