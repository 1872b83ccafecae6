import { useEffect, useRef } from 'react'
import { tv } from 'tailwind-variants'
import {
  buildReviewRows,
  isPendingEdit,
  noteDisplayText,
  type AnnotationQuote,
  type EditDecision,
  type EditReview,
  type ReviewEdit,
} from '@/services/notes'
import { EditReviewControls } from './edit-review-controls'
import { ReviewRow } from './review-row'

interface NoteEditReviewProps {
  /** Without edits while they are on their way. */
  review: Pick<EditReview, 'base' | 'blocks' | 'edits'>
  loadingBlockIds?: readonly string[]
  loadingQuotes?: readonly AnnotationQuote[]
  onDecide: (ids: string[], status: EditDecision) => void
  onEditText: (editId: string, text: string) => void
}

/**
 * What is decided together stands in one frame with its buttons. A press may take out clinical words: nobody should have
 * to measure which text a button is closer to.
 */
const groupVariants = tv({
  base: 'flex items-start gap-x-4 gap-y-2 narrow:flex-col narrow:items-end',
  variants: {
    state: {
      untouched: 'px-3.25',
      pending: 'rounded-lg border border-brand-border px-3 py-2',
      decided: 'rounded-lg border border-base-border px-3 py-2',
    },
  },
})

const stateOf = (edits: readonly ReviewEdit[]) => {
  if (edits.length === 0) return 'untouched'
  return edits.some(isPendingEdit) ? 'pending' : 'decided'
}

/** The note as it stood when edits were asked for, with each of them at its place. */
export function NoteEditReview({
  review: { base, blocks, edits },
  loadingBlockIds = [],
  loadingQuotes = [],
  onDecide,
  onEditText,
}: NoteEditReviewProps) {
  const note = useRef<HTMLDivElement>(null)
  const hasEdits = edits.length > 0
  useEffect(() => {
    if (!hasEdits) return
    // In a long note the first edit may be far away.
    note.current?.querySelector('button')?.scrollIntoView({ block: 'nearest' })
    // The field of the instruction has gone. Whoever still types in it would open the first edit with a blank, and go on
    // in the note.
    if (document.activeElement === document.body) note.current?.focus({ preventScroll: true })
  }, [hasEdits])
  useEffect(() => {
    // What had the focus went with the decision before.
    const next = edits.some(isPendingEdit) && note.current?.querySelector('button')
    if (next && document.activeElement === document.body) next.focus({ preventScroll: true })
  }, [edits])
  return (
    // Buttons that are scrolled to stay clear of the bar above.
    <div
      ref={note}
      tabIndex={-1}
      data-slot="review-note"
      className="-mx-3.25 grid gap-4 outline-none [&_button]:scroll-mt-28 [&_button]:scroll-mb-8 max-md:[&_button]:scroll-mt-36"
    >
      {buildReviewRows(base, blocks).map((rows) => {
        const [first] = rows
        const editsOfGroup = edits.filter(({ blockId }) => rows.some((row) => row.blockId === blockId))
        return (
          <div
            key={first?.key}
            role="group"
            aria-label={first?.isHeading ? noteDisplayText(first.text, first.isHtml) : undefined}
            className={groupVariants({ state: stateOf(editsOfGroup) })}
          >
            <div className="grid min-w-0 flex-1 gap-1.5 narrow:w-full">
              {rows.map((row) => (
                <ReviewRow
                  key={row.key}
                  row={row}
                  edits={edits.filter(({ blockId }) => blockId === row.blockId)}
                  isLoading={row.blockId !== null && loadingBlockIds.includes(row.blockId)}
                  quotes={loadingQuotes
                    .filter(({ blockId }) => blockId === row.blockId)
                    .map(({ text }) => text)}
                  onEditText={onEditText}
                />
              ))}
            </div>
            <EditReviewControls edits={editsOfGroup} onDecide={onDecide} />
          </div>
        )
      })}
    </div>
  )
}
