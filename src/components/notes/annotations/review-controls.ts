import {
  adjustEdit,
  applyNoteEdits,
  decideEdits,
  EDIT_STATUS,
  isPendingEdit,
  reportEditsApplied,
  reportEditsDecided,
  type EditDecision,
  type EditReview,
  type NoteAddress,
  type NoteEditing,
} from '@/services/notes'

interface ReviewControlsOptions {
  review: EditReview | null
  address: NoteAddress
  editing: NoteEditing
  onChange: (review: EditReview) => void
  onEnd: () => void
}

/** What can be done about proposed edits. Once the last one is decided, the accepted ones go to the editor. */
export function reviewControls({ review, address, editing, onChange, onEnd }: ReviewControlsOptions) {
  function decide(ids: readonly string[], status: EditDecision, isBulk: boolean) {
    if (!review) return
    const decided = review.edits.filter((edit) => isPendingEdit(edit) && ids.includes(edit.id))
    reportEditsDecided(address, decided, { status, isBulk })
    const edits = decideEdits(review.edits, ids, status)
    if (edits.some(isPendingEdit)) {
      onChange({ ...review, edits })
      return
    }
    onEnd()
    const accepted = edits.filter((edit) => edit.status === EDIT_STATUS.Accepted)
    if (accepted.length === 0) return
    reportEditsApplied(address, accepted, edits.length)
    editing.applyAiEdits(applyNoteEdits(review.base, accepted), [review.instruction])
  }

  return {
    current: review,
    decide: (ids: readonly string[], status: EditDecision) => decide(ids, status, false),
    decideAll: (status: EditDecision) =>
      decide(
        (review?.edits ?? []).map(({ id }) => id),
        status,
        true,
      ),
    editText: (id: string, text: string) => {
      if (review) onChange({ ...review, edits: adjustEdit(review.edits, id, text) })
    },
  }
}
