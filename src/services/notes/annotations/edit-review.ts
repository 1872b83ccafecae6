import type { NoteBlock, NoteContent } from '../content/blocks'
import { noteHtmlToPlainText } from '../content/plain-text'
import { NOTE_EDIT_OP, type NoteEdit } from '../records'

export const EDIT_STATUS = { Pending: 'pending', Accepted: 'accepted', Rejected: 'rejected' } as const
type EditStatus = (typeof EDIT_STATUS)[keyof typeof EDIT_STATUS]
export type EditDecision = Exclude<EditStatus, 'pending'>

export interface ReviewEdit extends NoteEdit {
  status: EditStatus
  /** The clinician changed the proposed text. */
  isAdjusted: boolean
}

/** Proposed edits beside the note that they were made for. */
export interface EditReview {
  base: NoteContent
  blocks: readonly NoteBlock[]
  edits: ReviewEdit[]
  instruction: string
}

/**
 * The edits that can be shown at their place. A block shows one replacement or deletion: a second one would change
 * the note unseen.
 */
export function reviewableEdits(
  edits: readonly NoteEdit[],
  blocks: readonly NoteBlock[],
  isPlainText: boolean,
): ReviewEdit[] {
  const free = new Set(blocks.map(({ id }) => id))
  const known = new Set(free)
  return edits
    .filter(({ op, blockId }) =>
      op === NOTE_EDIT_OP.InsertAfter ? known.has(blockId) : free.delete(blockId),
    )
    .map((edit) => ({
      ...edit,
      text: isPlainText && edit.text !== null ? noteHtmlToPlainText(edit.text) : edit.text,
      status: EDIT_STATUS.Pending,
      isAdjusted: false,
    }))
}

export const isPendingEdit = ({ status }: Pick<ReviewEdit, 'status'>) => status === EDIT_STATUS.Pending

/** What is decided stays as it is. */
export const decideEdits = (edits: readonly ReviewEdit[], ids: readonly string[], status: EditDecision) =>
  edits.map((edit) => (isPendingEdit(edit) && ids.includes(edit.id) ? { ...edit, status } : edit))

export const adjustEdit = (edits: readonly ReviewEdit[], id: string, text: string) =>
  edits.map((edit) => (edit.id === id ? { ...edit, text, isAdjusted: true } : edit))
