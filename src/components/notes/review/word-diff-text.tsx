import { diffWords } from '@/utils/diff-words'

export const DELETED_TEXT =
  'rounded-xs bg-danger-background-subtle text-danger-foreground-subtle line-through'
/** Apart from what it replaces: "5" and "10" beside each other read "510". */
const INSERTED_TEXT =
  'rounded-xs bg-success-background-subtle text-success-foreground-subtle no-underline [del+&]:ms-1'

/** What changes from one plain text to the next, word by word. */
export const WordDiffText = ({ before, after }: { before: string; after: string }) =>
  diffWords(before, after).map(({ type, text }, index) => {
    if (type === 'deleted') {
      return (
        <del key={index} className={DELETED_TEXT}>
          {text}
        </del>
      )
    }
    if (type === 'inserted') {
      return (
        <ins key={index} className={INSERTED_TEXT}>
          {text}
        </ins>
      )
    }
    return text
  })
