import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { EDIT_STATUS, isPendingEdit, type EditDecision, type EditReview } from '@/services/notes'

/** How many edits still wait, and both ways to decide on all of them. */
export function EditReviewSummary({
  review,
  onDecideAll,
}: {
  review: EditReview
  onDecideAll: (status: EditDecision) => void
}) {
  const count = review.edits.filter(isPendingEdit).length
  return (
    <div className="flex w-full flex-wrap items-center gap-x-4 gap-y-2">
      <div className="mr-auto text-sm">
        <p className="font-semibold">{t('noteAnnotations.review.summary', { count })}</p>
        {/* In two lines beside the tabs of a tablet, and not where the assistant leaves no room. With large letters on a phone the note needs its room. */}
        <p className="text-base-foreground-placeholder md:max-xl:max-w-44 md:narrow:hidden [@media(height<26rem)]:hidden">
          {t('noteAnnotations.review.adjustHint')}
        </p>
      </div>
      <div className="flex flex-wrap gap-2">
        <Button variant="secondary" size="sm" onClick={() => onDecideAll(EDIT_STATUS.Rejected)}>
          {t('noteAnnotations.review.rejectAll')}
        </Button>
        <Button size="sm" onClick={() => onDecideAll(EDIT_STATUS.Accepted)}>
          {t('noteAnnotations.review.acceptAll')}
        </Button>
      </div>
    </div>
  )
}
