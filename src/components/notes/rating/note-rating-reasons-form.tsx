import { useId } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Icons } from '@/components/kit/foundations/icons'
import { Label } from '@/components/kit/forms/label'
import { TextArea } from '@/components/kit/text/text-area'
import { t } from '@/i18n'
import { NOTE_RATING_REASONS, RATING_COMMENT_MAX_LENGTH, type NoteRatingState } from '@/services/notes'

/** What a thumbs-down meant. */
export function NoteRatingReasonsForm({ rating }: { rating: NoteRatingState }) {
  const id = useId()
  const { reasons, comment, isRating, isSubmittingReasons } = rating
  return (
    <FormFrame
      aria-labelledby={`${id}-title`}
      className="grid gap-3"
      isSending={isSubmittingReasons}
      onSubmit={rating.submitReasons}
    >
      <div>
        <h3 id={`${id}-title`} className="font-semibold">
          {t('noteRating.reasonsTitle')}
        </h3>
        <p id={`${id}-hint`} className="text-base-foreground-placeholder">
          {t('noteRating.reasonsHint')}
        </p>
      </div>
      <div
        role="group"
        aria-labelledby={`${id}-title`}
        aria-describedby={`${id}-hint`}
        className="flex flex-wrap gap-2"
      >
        {NOTE_RATING_REASONS.map((reason) => {
          const isChosen = reasons.includes(reason)
          return (
            <Button
              key={reason}
              variant="chip"
              size="sm"
              aria-pressed={isChosen}
              PrefixIcon={isChosen ? <Icons.Check /> : undefined}
              onClick={() => rating.toggleReason(reason)}
            >
              {t(`noteRating.reasons.${reason}`)}
            </Button>
          )
        })}
      </div>
      <div className="grid gap-1">
        <Label htmlFor={`${id}-comment`}>{t('noteRating.commentLabel')}</Label>
        <TextArea
          id={`${id}-comment`}
          size="sm"
          rows={3}
          maxLength={RATING_COMMENT_MAX_LENGTH}
          placeholder={t('noteRating.commentPlaceholder')}
          value={comment}
          onChange={(event) => rating.setComment(event.target.value)}
        />
        <p className="text-right text-xs text-base-foreground-placeholder tabular-nums">
          {comment.length}/{RATING_COMMENT_MAX_LENGTH}
        </p>
      </div>
      <div className="flex justify-end gap-2">
        <Button variant="tertiary" size="sm" disabled={isRating} onClick={rating.closeReasons}>
          {t('noteRating.cancel')}
        </Button>
        <Button
          type="submit"
          size="sm"
          disabled={reasons.length === 0 || isRating}
          isLoading={isSubmittingReasons}
        >
          {t('noteRating.submit')}
        </Button>
      </div>
    </FormFrame>
  )
}
