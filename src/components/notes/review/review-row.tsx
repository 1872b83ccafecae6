import { Fragment } from 'react'
import { tv } from 'tailwind-variants'
import {
  EDIT_STATUS,
  highlightQuoteInHtml,
  NOTE_EDIT_OP,
  noteDisplayText,
  sanitizeNoteHtml,
  TEXT_WAVE_CLASS,
  waveSegmentsOfQuotes,
  type NoteReviewRow,
  type ReviewEdit,
} from '@/services/notes'
import { ProposedEditText } from './proposed-edit-text'
import './text-wave.css'
import { DELETED_TEXT } from './word-diff-text'

interface ReviewRowProps {
  row: NoteReviewRow
  /** The edits of this row. */
  edits: readonly ReviewEdit[]
  /** Edits for it are on their way. */
  isLoading: boolean
  /** The selected words that they are about. */
  quotes: readonly string[]
  onEditText: (editId: string, text: string) => void
}

const rowVariants = tv({
  base: 'text-sm leading-relaxed wrap-anywhere',
  variants: {
    isHeading: { true: 'pt-1.5 text-xs font-semibold tracking-wider uppercase' },
    isHtml: { false: 'whitespace-pre-wrap' },
    isListItem: {
      true: 'flex before:min-w-4.5 before:shrink-0 before:pr-1 before:content-[attr(data-list-sign)]',
    },
  },
})

/** A line of the note with what shall become of it, and below it what shall be added. */
export function ReviewRow({ row, edits, isLoading, quotes, onEditText }: ReviewRowProps) {
  const { isHtml, isHeading, listSign } = row
  const isListItem = listSign !== undefined
  const change = edits.find(({ op }) => op !== NOTE_EDIT_OP.InsertAfter)
  const insertions = edits.filter(
    ({ op, status }) => op === NOTE_EDIT_OP.InsertAfter && status !== EDIT_STATUS.Rejected,
  )
  return (
    <>
      <div data-list-sign={listSign} className={rowVariants({ isHeading, isHtml, isListItem })}>
        {change ? (
          <ChangedText row={row} edit={change} onEditText={onEditText} />
        ) : (
          <RowText row={row} isLoading={isLoading} quotes={quotes} />
        )}
      </div>
      {insertions.map((edit) => (
        <div key={edit.id} data-list-sign="•" className={rowVariants({ isHtml, isListItem })}>
          <ProposedEditText before="" edit={edit} isHtml={isHtml} onEditText={onEditText} />
        </div>
      ))}
    </>
  )
}

function ChangedText({
  row: { text, isHtml },
  edit,
  onEditText,
}: Pick<ReviewRowProps, 'row' | 'onEditText'> & { edit: ReviewEdit }) {
  const before = noteDisplayText(text, isHtml)
  if (edit.op === NOTE_EDIT_OP.Replace) {
    return <ProposedEditText before={before} edit={edit} isHtml={isHtml} onEditText={onEditText} />
  }
  return edit.status === EDIT_STATUS.Rejected ? before : <del className={DELETED_TEXT}>{before}</del>
}

/** Words that cannot be found make the whole line wave. */
function RowText({ row: { text, isHtml }, isLoading, quotes }: Omit<ReviewRowProps, 'edits' | 'onEditText'>) {
  const isAboutWords = isLoading && quotes.length > 0
  if (isHtml) {
    const marked = isAboutWords ? highlightQuoteInHtml(text, quotes) : undefined
    return (
      <div
        className={isLoading && !marked ? TEXT_WAVE_CLASS : undefined}
        dangerouslySetInnerHTML={{ __html: marked ?? sanitizeNoteHtml(text) }}
      />
    )
  }
  const segments = isAboutWords ? waveSegmentsOfQuotes(text, quotes) : undefined
  return (segments ?? [{ text, isWave: isLoading }]).map(({ text, isWave }, index) =>
    isWave ? (
      <span key={index} className={TEXT_WAVE_CLASS}>
        {text}
      </span>
    ) : (
      <Fragment key={index}>{text}</Fragment>
    ),
  )
}
