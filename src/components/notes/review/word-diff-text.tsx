import { Fragment } from 'react'
import { diffWords } from '@/utils/texts/diff-words'

export const DELETED_TEXT =
  'rounded-xs bg-danger-background-subtle text-danger-foreground-subtle line-through'
const INSERTED_TEXT = 'rounded-xs bg-success-background-subtle text-success-foreground-subtle no-underline'

/** What changes from one plain text to the next, word by word. */
export const WordDiffText = ({ before, after }: { before: string; after: string }) =>
  diffWords(before, after).map(({ type, text }, index, runs) => {
    if (type === 'same') return text
    // Blanks stay unmarked: a struck one at the end of a line reads as a minus.
    const words = text.trim() || text
    const [blanksBefore, blanksBehind] = text.split(words)
    const Mark = type === 'deleted' ? 'del' : 'ins'
    return (
      <Fragment key={index}>
        {blanksBefore}
        <Mark className={type === 'deleted' ? DELETED_TEXT : INSERTED_TEXT}>{words}</Mark>
        {blanksBehind}
        {/* "5" and "10" beside each other read "510", and no line could end between them. */}
        {type === 'deleted' && runs[index + 1]?.type === 'inserted' && !blanksBehind && ' '}
      </Fragment>
    )
  })
