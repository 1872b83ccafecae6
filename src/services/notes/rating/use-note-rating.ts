import { useState } from 'react'
import { toast } from 'sonner'
import { useDomainMutation } from '@/config/queries/domain-hooks'
import { t } from '@/i18n'
import type { NoteAddress } from '../api'
import { markNoteRated } from '../note-cache'
import {
  areReasonsAlreadySubmitted,
  isAlreadyRated,
  NOTE_RATING,
  rateNote,
  submitRatingReasons,
  type NoteRatingReason,
} from './rating-api'

/** The longest comment, in characters. */
export const RATING_COMMENT_MAX_LENGTH = 500
const THANKS_SHOWN_MS = 2_000

type RatingPhase =
  | 'idle'
  /** Asks what was wrong. */
  | 'reasons'
  | 'thanks'

/** Asks once whether a note was useful. A thumbs-down counts at once; its reasons may follow. */
export function useNoteRating(address: NoteAddress) {
  const { noteId } = address
  const [phase, setPhase] = useState<RatingPhase>('idle')
  const [reasons, setReasons] = useState<NoteRatingReason[]>([])
  const [comment, setComment] = useState('')
  const rating = useDomainMutation(rateNote)
  const submission = useDomainMutation(submitRatingReasons)

  function thank() {
    setPhase('thanks')
    setTimeout(() => markNoteRated(address), THANKS_SHOWN_MS)
  }

  function ratingFailed(error: Error) {
    if (isAlreadyRated(error)) {
      markNoteRated(address)
      return
    }
    setPhase('idle')
    toast.error(t('noteRating.saveError'))
  }

  return {
    phase,
    reasons,
    comment,
    setComment,
    toggleReason: (reason: NoteRatingReason) =>
      setReasons((chosen) =>
        chosen.includes(reason) ? chosen.filter((each) => each !== reason) : [...chosen, reason],
      ),
    isRating: rating.isPending,
    isRatingUp: rating.isPending && rating.variables.rating === NOTE_RATING.Up,
    isSubmittingReasons: submission.isPending,
    rateUp: () =>
      rating.mutate({ noteId, rating: NOTE_RATING.Up }, { onSuccess: thank, onError: ratingFailed }),
    rateDown: () => {
      setPhase('reasons')
      rating.mutate({ noteId, rating: NOTE_RATING.Down }, { onError: ratingFailed })
    },
    submitReasons: () => {
      if (reasons.length === 0) return
      submission.mutate(
        { noteId, reasons, comment: comment.trim() || null },
        {
          onSuccess: thank,
          onError: (error) =>
            areReasonsAlreadySubmitted(error) ? thank() : toast.error(t('noteRating.saveError')),
        },
      )
    },
    /** The thumbs-down stands without reasons. */
    closeReasons: () => {
      if (!rating.isPending && !submission.isPending) thank()
    },
  }
}
export type NoteRatingState = ReturnType<typeof useNoteRating>
