import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Popover } from '@/components/kit/overlays/popover'
import { t } from '@/i18n'
import { useNoteRating, type NoteAddress } from '@/services/notes'
import { NoteRatingReasonsForm } from './note-rating-reasons-form'

/** Asks below a note whether it was useful. */
export function NoteRatingBar(note: NoteAddress) {
  const rating = useNoteRating(note)
  return (
    <div aria-live="polite" className="flex min-h-8 items-center justify-end gap-2 text-sm print:hidden">
      {rating.phase === 'thanks' ? (
        <p className="flex items-center gap-1.5 text-base-foreground-muted">
          <Icons.CheckCircle className="text-success-ring" />
          {t('noteRating.thanks')}
        </p>
      ) : (
        <>
          <p className="text-base-foreground-placeholder">{t('noteRating.question')}</p>
          <div className="flex">
            <IconButton
              size="sm"
              icon={rating.isRatingUp ? <Icons.LoaderCircle className="animate-spin" /> : <Icons.ThumbsUp />}
              aria-label={t('noteRating.useful')}
              disabled={rating.isRating}
              onClick={rating.rateUp}
            />
            <Popover.Root
              open={rating.phase === 'reasons'}
              onOpenChange={(isOpen) => (isOpen ? rating.rateDown() : rating.closeReasons())}
            >
              <Popover.Trigger asChild>
                <IconButton
                  size="sm"
                  icon={<Icons.ThumbsDown />}
                  aria-label={t('noteRating.notUseful')}
                  disabled={rating.isRatingUp}
                />
              </Popover.Trigger>
              <Popover.Content align="end" className="w-96 max-w-(--radix-popover-content-available-width)">
                <NoteRatingReasonsForm rating={rating} />
              </Popover.Content>
            </Popover.Root>
          </div>
        </>
      )}
    </div>
  )
}
